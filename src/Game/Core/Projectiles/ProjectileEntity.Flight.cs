namespace Tamberlyn.Game;

/// <summary>The flight and its hit tests. The steps have a fixed length, because the curve would otherwise depend on each peer's frame rate.</summary>
public sealed partial class ProjectileEntity
{
    const float StepSeconds = 1 / 60f;

    /// <summary>Ends the flight of a projectile that was shot straight up.</summary>
    const float MaxFlightSeconds = 30;

    /// <summary>More than the fastest projectile moves in a step, in blocks. The speed comes from another peer, and each step tests every block on its way.</summary>
    const float MaxStepLength = 4;

    /// <summary>The longest move between two block tests, in blocks.</summary>
    const float BlockTestSpacing = 0.25f;
    const float HitRadius = 0.3f;
    const float ModelGlideSpeed = 2;

    /// <summary>How far from whoever has caused the shot it still pushes whoever it hits. Otherwise, somebody far away could drive beasts to others, or push them off a tower.</summary>
    const float PushRange = 24;

    static readonly RayHit[] hits = new RayHit[128];

    /// <summary>The end of the last step. The transform is interpolated from <see cref="_prevPos"/> towards it.</summary>
    Vector3 flightPosition;
    Vector3 _prevPos;
    Vector3 direction;
    bool hideOnImpact;
    float elapsedSeconds;
    float simulatedSeconds;

    float PushForce => Vector3.Distance(cause ?? NetworkPosition, flightPosition) <= PushRange ? Force : 0;

    /// <summary>The yaw of the flight, in degrees from 0 to 360.</summary>
    public float GetKickDirection() => float.Hypot(direction.X, direction.Z) <= 1e-5f ? 0 : (MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees + 360) % 360;

    protected override void OnFrame()
    {
        if (modelTr is null || Runner is not { } runner)
            return;
        for (elapsedSeconds += Time.Delta; !isHidden && simulatedSeconds < elapsedSeconds; simulatedSeconds += StepSeconds)
            Step(modelTr);
        if (!isHidden)
            Transform.SetPositionAndRotation(Vector3.Lerp(flightPosition, _prevPos, (simulatedSeconds - elapsedSeconds) / StepSeconds), Angles.LookRotation(direction, Vector3.UnitY));
        else if (HasStateAuthority)
            runner.Despawn(Object);
    }

    void Step(Transform model)
    {
        var displacement = direction * (StepSeconds * Speed) - Vector3.UnitY * (StepSeconds / Speed * 2);
        var length = displacement.Length();
        if (simulatedSeconds > MaxFlightSeconds || length is not (> 0 and <= MaxStepLength))
        {
            Hide();
            return;
        }
        (_prevPos, direction) = (flightPosition, displacement / length);
        var freeLength = FindFreeLength(length, out var block);
        flightPosition += direction * freeLength;
        if (TryHitEntity(_prevPos + Transform.TransformDirection(model.LocalPosition), freeLength))
            return;
        if (freeLength < length)
        {
            Impact(flightPosition);
            if (block is not null)
                AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(block.impact, flightPosition);
        }
        else if (model.LocalPosition.Length() is > 0 and var offset)
            model.LocalPosition *= Math.Max(1 - ModelGlideSpeed * StepSeconds / offset, 0);
    }

    /// <summary>How far the projectile gets before it meets a solid block or the edge of the world. The block is null at the edge.</summary>
    float FindFreeLength(float length, out BlockData? block)
    {
        block = null;
        for (var free = 0f; free < length; free += BlockTestSpacing)
        {
            var point = _prevPos + direction * Math.Min(free + BlockTestSpacing, length);
            if (IsBeyondEdge(point))
                return free;
            if (point.Y < WorldConstants.WorldBlockSizeY - 1 && BlockDataBase.Get(BlockProvider.Get(Vector3Int.CellOf(point))) is { passability: BlockPassability.NotPassable } solid)
            {
                block = solid;
                return free;
            }
        }
        return length;
    }

    /// <summary>There is no upper limit.</summary>
    static bool IsBeyondEdge(Vector3 point) =>
        point.Y < 0 || point.X < 0 || point.Z < 0 || point.X > WorldConstants.WorldBlockSizeX - 1 || point.Z > WorldConstants.WorldBlockSizeZ - 1;

    bool TryHitEntity(Vector3 start, float length)
    {
        var count = Physics.CapsuleCast(start, start, HitRadius, direction, hits, length);
        var isHit = false;
        for (var i = 0; i < count && !isHit; i++)
            if (isHit = TryMakeDamage(hits[i].Collider.SceneObject))
                Transform.Position = start + direction * hits[i].Distance;
        Array.Clear(hits, 0, count);
        if (isHit)
            Hide();
        return isHit;
    }

    /// <summary>Returns true if the flight ends at this object. Damages it on the state authority.</summary>
    bool TryMakeDamage(SceneObject target)
    {
        var root = target.Transform.Root.SceneObject;
        // A mount is a child of its rider.
        if (root.Get<PlayerEntity>() is { } player)
        {
            if (player.isNetDied || player == owner && simulatedSeconds < _SELF_HIT_DELAY)
                return false;
            if (HasStateAuthority)
                player.TakeDamagePlayerLPC(owner.OrNull()?.Nickname ?? "Unknown", Damage, GetKickDirection(), PushForce,
                    damagerSource: owner.Exists() ? PlayerEntity.DamagerSource.Player : PlayerEntity.DamagerSource.Trap);
        }
        else if (target.GetInParents<AgentEntity>() is { } agent)
        {
            if (HasStateAuthority)
                BlockTickSystemMK2.RunFrom(cause, () => agent.HitFor(owner, () => agent.TakeDamageForceLPC(Damage, GetKickDirection(), PushForce)));
        }
        else
            return hideOnImpact && root.Get<DropEntity>() is null;
        return true;
    }
}
