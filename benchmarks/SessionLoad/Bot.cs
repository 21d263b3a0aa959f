using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session;

namespace Tamberlyn.SessionLoad;

/// <summary>Runs in circles, and once a second changes a networked property and makes a remote call.</summary>
partial class Bot : NetworkBehaviour
{
    /// <summary>In blocks per second.</summary>
    const float MoveSpeed = 6;

    float time = Random.Shared.NextSingle() * 100;
    float nextCall = Random.Shared.NextSingle();
    Vector3 lastPosition;

    public static int CallsReceived { get; private set; }

    /// <summary>Frames in which a remote copy of a bot was observed. <see cref="SmoothFrames"/> counts those in which it moved at about its true speed.</summary>
    public static int ObservedFrames { get; private set; }
    public static int SmoothFrames { get; private set; }

    [Networked]
    public partial float Speed { get; set; }

    [RemoteCall(To.Others, From = From.Owner)]
    public partial void ChangeBlock(int index, byte side, ushort block);

    protected override void NetworkTick()
    {
        if (!HasStateAuthority)
            return;
        time += Runner.TickDelta;
        var centre = new Vector3(Object!.InputAuthority.Id % 10 * 8, 20, Object.InputAuthority.Id / 10 * 8);
        Transform.SetPositionAndRotation(centre + MoveSpeed * new Vector3(MathF.Sin(time), 0, MathF.Cos(time)), Quaternion.CreateFromAxisAngle(Vector3.UnitY, time + 1));
        if ((nextCall -= Runner.TickDelta) > 0)
            return;
        nextCall = 1;
        Speed = Random.Shared.NextSingle() * 5;
        ChangeBlock(Random.Shared.Next(), 1, 17);
    }

    protected override void OnFrame()
    {
        var observedSpeed = Vector3.Distance(Transform.Position, lastPosition) / Time.UnscaledDelta;
        lastPosition = Transform.Position;
        if (HasStateAuthority)
            return;
        ObservedFrames++;
        if (MathF.Abs(observedSpeed - MoveSpeed) < MoveSpeed * 0.3f)
            SmoothFrames++;
    }

    void OnChangeBlock(int index, byte side, ushort block) => CallsReceived++;
}
