using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session;

namespace Tamberlyn.SessionLoad;

/// <summary>Runs in circles. A player's bot also changes a networked property and makes a remote call once a second.</summary>
partial class Bot : NetworkBehaviour
{
    /// <summary>In blocks per second.</summary>
    const float MoveSpeed = 6;
    const float NeighbourDistance = 16;

    float time = Random.Shared.NextSingle() * 100;
    float nextCall = Random.Shared.NextSingle();
    Vector3 center;
    Vector3 lastPosition;
    int lastPoseCount;

    /// <summary>The avatars of the players whose view is measured.</summary>
    public static Dictionary<Runner, Bot> Observers { get; } = [];

    public static int CallsReceived { get; set; }

    /// <summary>Copies within <see cref="NeighbourDistance"/> of an observer, as players and as other objects, and all copies beyond.</summary>
    public static UpdateStats NearPlayers { get; set; } = new();
    public static UpdateStats NearObjects { get; set; } = new();
    public static UpdateStats Distant { get; set; } = new();

    [Networked]
    public partial float Speed { get; set; }

    [RemoteCall(To.Others, From = From.Owner, Rate = Rate.Crowd)]
    public partial void ChangeBlock(int index, byte side, ushort block);

    protected override void Spawned() => center = Transform.Position;

    protected override void NetworkTick()
    {
        if (!HasStateAuthority)
            return;
        time += Runner.TickDelta;
        Transform.SetPositionAndRotation(center + MoveSpeed * new Vector3(MathF.Sin(time), 0, MathF.Cos(time)), Quaternion.CreateFromAxisAngle(Vector3.UnitY, time + 1));
        if (!Object!.IsAvatar || (nextCall -= Runner.TickDelta) > 0)
            return;
        nextCall = 1;
        Speed = Random.Shared.NextSingle() * 5;
        ChangeBlock(Random.Shared.Next(), 1, 17);
    }

    protected override void Render()
    {
        if (HasStateAuthority || !Observers.TryGetValue(Runner!, out var observer))
            return;
        var observedSpeed = Vector3.Distance(Transform.Position, lastPosition) / Time.UnscaledDelta;
        var poseCount = Object!.NetworkTransform!.ReceivedPoseCount;
        // The authority's copy has the true position; this one may be out of date.
        var isNear = Vector3.Distance(observer.Transform.Position, Original.Transform.Position) <= NeighbourDistance;
        var stats = !isNear ? Distant : Object.IsAvatar ? NearPlayers : NearObjects;
        stats.AddFrame(poseCount - lastPoseCount, isSmooth: MathF.Abs(observedSpeed - MoveSpeed) < MoveSpeed * 0.3f);
        (lastPosition, lastPoseCount) = (Transform.Position, poseCount);
    }

    NetworkObject Original => field ??= Runner.Instances.First(runner => runner.LocalPlayer == Object!.StateAuthority).Find(Object!.Id)!;

    void OnChangeBlock(int index, byte side, ushort block) => CallsReceived++;
}
