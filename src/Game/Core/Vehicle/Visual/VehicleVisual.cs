namespace Tamberlyn.Game;

/// <summary>The model, collider, seat and lamps of a vehicle. Every peer animates it from the movement that it observes.</summary>
public sealed partial class VehicleVisual : Component
{
    // Each damage stage shows from its durability ratio down to the next.
    public const float LowDamageRatio = 0.7f, MidDamageRatio = 0.4f, HighDamageRatio = 0.1f;

    /// <summary>The animation formulas take the movement during a frame of this length, so that they don't depend on the frame rate.</summary>
    public const float ReferenceFrameSeconds = 1f / 60;

    // A helicopter's tilt: degrees per block or degree of movement, its limit, and degrees per second.
    const float TiltFactor = 50, MaxTilt = 20, TiltRate = 5;

    /// <summary>How far below the driver's feet the ground may be, in blocks.</summary>
    const int SafeDrop = 3;

    /// <summary>Smaller turns are rounding noise, in degrees per reference frame.</summary>
    const float MinTurn = 0.02f;

    internal static readonly string[] DamageTextureSuffixes = ["_damaged", "_wrecked"];

    static readonly Vector3 riderSize = new(0.7f, 1.8f, 0.7f);

    public VehicleProductData data = null!;
    public VehicleEntity vehicle = null!;

    /// <summary>Its length is added to the arm of the driver's camera.</summary>
    public Vector3 cameraOffset;

    /// <summary>The position of the driver's entity, which puts the camera at the model's eyes.</summary>
    public Transform snapPoint = null!;

    /// <summary>The seat's surface, on which the driver's model is shown.</summary>
    public Transform riderPoint = null!;
    public BoxCollider collider = null!;
    public Vector3 bounds;
    public VehicleWheel[] wheels = [];
    public SceneObject lowDamage = null!, midDamage = null!, highDamage = null!;
    public SceneObject lights = null!;
    public AlarmsAnimator alarmAnimator = null!;
    public FlasherAnimator flasherAnimator = null!;

    /// <summary>The parent of everything visible. It tilts; the collider does not.</summary>
    Transform body = null!;
    Transform tr = null!;
    Figure figure = null!;
    AgentTint tint = null!;
    VehicleSuspension? suspension;
    Vector3 cacheForward, cachePos;

    public void Init(VehicleEntity entity)
    {
        (vehicle, tr, bounds) = (entity, entity.Transform, collider.Size);
        (cacheForward, cachePos) = (tr.Forward, tr.Position);
        if (data.data.type == ETransportType.Ground)
            suspension = new VehicleSuspension(tr, body, bounds);
        foreach (var wheel in wheels)
            wheel.Init(body);
    }

    public Vector3 GetCachePos() => cachePos;

    public void SetLights(bool state) => lights.SetActive(state);

    public void SetAlarm(bool state) => alarmAnimator.ShowAlarms(state);

    public void SetSignal(bool state)
    {
        if (state)
            flasherAnimator.Run();
        else
            flasherAnimator.Stop();
    }

    public void UpdateVisualDamage(float ratio)
    {
        lowDamage.SetActive(ratio is > MidDamageRatio and <= LowDamageRatio);
        midDamage.SetActive(ratio is > HighDamageRatio and <= MidDamageRatio);
        highDamage.SetActive(ratio <= HighDamageRatio);
        var suffix = ratio > LowDamageRatio ? "" : DamageTextureSuffixes[ratio > MidDamageRatio ? 0 : 1];
        figure.Renderer.Material!.MainTexture = Texture2D.Find(data.Model.TexturePath + suffix);
    }

    /// <summary>
    /// Where the driver gets out: left, right, behind or in front, whichever is free first and not above a drop. In the air, only free; between walls, on
    /// the roof; and otherwise at the seat or, if that is in a treetop, out of it.
    /// </summary>
    public Vector3 GetExitPoint()
    {
        var (reach, seatZ) = (bounds / 2 + riderSize * 0.75f, snapPoint.LocalPosition.Z);
        var obstacles = new VehicleObstacles();
        Vector3? firstFree = null;
        foreach (var offset in (ReadOnlySpan<Vector3>)[new(-reach.X, 0, seatZ), new(reach.X, 0, seatZ), new(0, 0, -reach.Z), new(0, 0, reach.Z), new(0, bounds.Y, 0)])
        {
            // A hair above the ground, into which the driver would fall.
            var point = tr.TransformPoint(offset) + Vector3.UnitY * VehicleBox.Skin;
            var rider = new VehicleBox(point, Quaternion.Identity, riderSize);
            if (!BlockUtil.IsOutsideWorld(Vector3Int.CellOf(point)) && obstacles.TryCollect(rider.Bounds) && obstacles.FindHighestHit(rider) is null)
            {
                if (HasGroundBelow(Vector3Int.CellOf(point)))
                    return point;
                firstFree ??= point;
            }
        }
        return firstFree ?? BodyPlacement.FindRoom(tr.Position, riderSize);
    }

    /// <summary>The yaw with which the driver walks on from <see cref="GetExitPoint"/>, and not back into the vehicle.</summary>
    public float GetExitYaw(Vector3 exit) => tr.Euler.Y + (Vector3.Dot(exit - tr.Position, tr.Forward) < -bounds.Z / 2 ? 180 : 0);

    public void ManualUpdate(bool forward)
    {
        var (position, direction) = (tr.Position, tr.Forward);
        var scale = (forward ? 1 : -1) * ReferenceFrameSeconds / Time.Delta;
        // Positive to the left while moving forward.
        var turn = MathF.Atan2(Vector3.Cross(direction, cacheForward).Y, Vector3.Dot(direction, cacheForward)) * Angles.ToDegrees * scale;
        if (Math.Abs(turn) < MinTurn)
            turn = 0;
        var distance = ((position - cachePos) with { Y = 0 }).Length() * scale;
        suspension?.Update(hasMoved: position != cachePos);
        foreach (var wheel in wheels)
            wheel.Animate(distance, turn, touchesGround: suspension is { IsLevel: true });
        (cacheForward, cachePos) = (direction, position);
        if (data.data.type == ETransportType.Helicopter)
            body.LocalRotation = Angles.RotateTowards(body.LocalRotation, Angles.FromEuler(GetTilt(distance), 0, GetTilt(turn)), TiltRate * Time.Delta);
        tint.Update(Vector3Int.CellOf(position + Vector3.UnitY));
    }

    static bool HasGroundBelow(Vector3Int feet)
    {
        for (var depth = 0; depth <= SafeDrop; depth++)
            if (PlayerEntity.IsSolid(feet + Vector3Int.Down * depth))
                return true;
        return false;
    }

    static float GetTilt(float movement) => Math.Clamp(movement * TiltFactor, -MaxTilt, MaxTilt);
}
