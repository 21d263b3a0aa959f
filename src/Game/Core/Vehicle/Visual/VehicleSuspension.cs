namespace Tamberlyn.Game;

/// <summary>
/// Lowers and pitches a ground vehicle's model onto the terrain. The collision box stays level and takes steps at once; this turns them into
/// ramps for the model, the rider and the camera.
/// </summary>
sealed class VehicleSuspension(Transform vehicle, Transform body, Vector3 size)
{
    /// <summary>How far the model may be below the collision box, in blocks.</summary>
    const float MaxDrop = 2;

    /// <summary>How far the model may lag behind rising ground, in blocks.</summary>
    const float MaxSink = 0.7f;
    const float MaxPitch = 32;

    /// <summary>The rate of the exponential smoothing, per second.</summary>
    const float Stiffness = 14;

    /// <summary>The distance of the front and back probes from the center, as a fraction of the length.</summary>
    const float ProbeOffset = 0.42f;

    /// <summary>A standing vehicle looks this often for blocks that have changed below it.</summary>
    const float RestingProbeSeconds = 0.5f;

    readonly VehicleObstacles obstacles = new();

    /// <summary>World heights at the back (x), the middle (y) and the front (z).</summary>
    Vector3 ground = new(vehicle.Position.Y), smoothed = new(vehicle.Position.Y);
    float probeTime;

    /// <summary>All wheels are on the ground, at the same height.</summary>
    public bool IsLevel { get; private set; }

    public void Update(bool hasMoved)
    {
        var height = vehicle.Position.Y;
        if (hasMoved || Time.Now >= probeTime)
            Probe(height);
        smoothed = Vector3.Lerp(ground, smoothed, MathF.Exp(-Stiffness * Time.Delta));
        smoothed = Vector3.Clamp(smoothed, ground - new Vector3(MaxSink), new Vector3(height + MaxSink));
        var pitch = MathF.Atan2(smoothed.X - smoothed.Z, size.Z * ProbeOffset * 2) * Angles.ToDegrees;
        var offset = Math.Max((smoothed.X + smoothed.Z) / 2, smoothed.Y - MaxSink / 2) - height;
        body.LocalPosition = new(0, offset, 0);
        body.LocalRotation = Angles.FromEuler(Math.Clamp(pitch, -MaxPitch, MaxPitch), 0, 0);
        IsLevel = Math.Abs(pitch) < 2 && Math.Abs(offset) < 0.05f;
    }

    void Probe(float height)
    {
        probeTime = Time.Now + RestingProbeSeconds;
        var below = new VehicleBox(vehicle.Position - new Vector3(0, MaxDrop, 0), vehicle.Rotation, size with { Y = MaxDrop + 1 });
        ground = obstacles.TryCollect(below.Bounds) ? new(GetGround(-ProbeOffset), GetGround(0), GetGround(ProbeOffset)) : new(height);

        float GetGround(float along)
        {
            // Starts above the vehicle's bottom, which is interpolated and may still be rising onto a step.
            var strip = new VehicleBox(vehicle.TransformPoint(new(0, 0.45f, along * size.Z)), vehicle.Rotation, new(size.X * 0.9f, 0, size.Z * 0.15f));
            return Math.Max(obstacles.FindGround(strip), height - MaxDrop);
        }
    }
}
