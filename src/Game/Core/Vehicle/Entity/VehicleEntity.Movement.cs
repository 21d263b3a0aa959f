using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// The tick of the state authority: turns the input into a displacement, and collides it with blocks and the world's edge. The master, which simulates
/// creatures and villagers, also collides every vehicle with them.
/// </summary>
public sealed partial class VehicleEntity
{
    /// <summary>In blocks per second. Collisions are tested at the end of each tick, so a tick must not move further than one block.</summary>
    public const float MaxSpeed = Runner.TickRate;

    const float TickDelta = Runner.TickDelta;
    const float FallSpeed = 5;

    /// <summary>Degrees per second and unit of steering.</summary>
    const float TurnRate = 10;
    const float ThrowUpSpeed = 10;

    /// <summary>The top of the world's lowest layer, which supports a vehicle even where it is empty.</summary>
    const float WorldFloor = 0.5f;

    /// <summary>In blocks. From farther away, its owner could take the ground from under somebody.</summary>
    const float MaxOwnerDistance = 64;

    /// <summary>In blocks. How far it falls while its owner is away. A stranger could otherwise close the door of somebody far below with it.</summary>
    const float MaxAbandonedFall = 16;

    /// <summary>A vehicle at rest checks this often whether it has lost its ground.</summary>
    const int RestingCheckTicks = 10;

    const int entityMask = Layers.DefaultMask & ~(1 << RenderLayers.Vehicle);

    readonly VehicleObstacles obstacles = new();
    readonly Collider[] _cols = new Collider[64];

    /// <summary>The rotation before this tick's turn, to which an accident returns.</summary>
    Quaternion tickStartRotation;

    /// <summary>Where another player who owns it was last near. After an opening or a change of master, it stays where it is until that player comes.</summary>
    float abandonedHeight = float.PositiveInfinity;

    /// <summary>In blocks per tick.</summary>
    float _speed => state.direction.Length();

    Vector3 _boundsSize => visual!.bounds;

    protected override void NetworkTick()
    {
        DeactivateIfAbandoned();
        if (data is null)
            return;
        if (Runner!.IsMaster && IsOwnerNear || FindOwner() is { IsMine: true })
            abandonedHeight = Transform.Position.Y;
        if (Runner!.IsMaster)
            HitAgents(HasStateAuthority ? state.direction : observedVelocity * TickDelta);
        if (!HasStateAuthority)
        {
            // Where the master has no land, the vehicle could not come down.
            if (Runner!.IsMaster && IsLeftBehind() && obstacles.TryCollect(CalculateBroadBox(data)))
                Object!.RequestStateAuthority();
            return;
        }
        if (state.durability <= 0)
            StartDestroySequence();
        var driving = ReadDrivingValues(data);
        (state.inputDirection, tickStartRotation) = (default, Transform.Rotation);
        if (driving == default && state.isGrounded && Runner!.Tick % RestingCheckTicks != 0)
            return;
        Drive(data, velocity: driving.X, steering: driving.Y, height: driving.Z);
        if (UpdatePhysics(data))
            Transform.Position += state.direction;
    }

    /// <summary>It rests far from its owner. The master then takes over, because the others believe an owner only nearby (<see cref="IsPlausible"/>).</summary>
    bool IsLeftBehind() => !IsActiveVehicle && !state.isMovingCache && FindOwner()?.CanReach(Transform.Position, PlayerEntity.MaxBoardingDistance) == false;

    /// <summary>Whether the peer that simulates the vehicle can have brought it there.</summary>
    internal bool IsPlausible(Vector3 position) =>
        Object!.StateAuthority == Runner!.MasterPlayer || FindOwner()?.CanHit(position, MaxSpawnDistance) == true;

    /// <summary>Whether its owner is near enough for others to stand on it.</summary>
    internal bool IsOwnerNear => FindOwner()?.CanHit(Transform.Position, MaxOwnerDistance) == true;

    /// <summary>Another peer could put its vehicle anywhere.</summary>
    Vector3 CorrectPosition(Vector3 reported) => IsPlausible(reported) ? reported : Transform.Position;

    Vector3 ReadDrivingValues(VehicleData tuning)
    {
        // The record belongs to the vehicle that the player sits in, but the master has input authority over unclaimed ones too.
        if (PlayerEntity.Instance?.vehicleInteraction.Vehicle == this && TryGetInput(out VehicleInput record))
            return record.input;
        if (state.externalForce == default && state.accumulatedVelocity == 0)
            return default;
        state.accumulatedVelocity = MoveToZero(state.accumulatedVelocity, TickDelta * tuning.deceleration);
        state.externalForce = default;
        return AccumulatedInput;
    }

    void Drive(VehicleData tuning, float velocity, float steering, float height)
    {
        var forward = Transform.Forward with { Y = 0 };
        switch (tuning.type)
        {
            case ETransportType.Ground:
                state.inputDirection = forward * velocity * TickDelta;
                Turn(steering * (0.75f * velocity + 0.25f * Math.Sign(velocity)));
                break;
            case ETransportType.Helicopter when state.isGrounded:
                state.accumulatedVelocity = 0;
                state.inputDirection = Vector3.UnitY * height * TickDelta;
                break;
            case ETransportType.Helicopter:
                state.inputDirection = (forward * velocity + Vector3.UnitY * height) * TickDelta;
                Turn(steering);
                break;
        }
    }

    void Turn(float amount)
    {
        if (amount != 0)
            Transform.Rotation = Quaternion.Normalize(Transform.Rotation * Angles.FromEuler(0, TurnRate * TickDelta * amount, 0));
    }

    /// <summary>Returns false if the vehicle must wait, because the chunks around it are not ready.</summary>
    bool UpdatePhysics(VehicleData tuning)
    {
        if (!obstacles.TryCollect(CalculateBroadBox(tuning), new VehicleBox(Transform.Position, tickStartRotation, _boundsSize)))
        {
            Transform.Rotation = tickStartRotation;
            return false;
        }
        TryCollideWithGeometry(tuning);
        LimitWorldBounds(tuning);
        TryFall(tuning);
        return true;
    }

    /// <summary>Encloses everything that the vehicle can touch in this tick, including a climb and the rebound from an accident.</summary>
    Bounds CalculateBroadBox(VehicleData tuning)
    {
        var box = GetBox(default).Bounds;
        var margin = Vector3.Abs(state.inputDirection) * 2 + new Vector3(0.5f);
        return Bounds.FromCorners(box.Min - margin, box.Max + margin + new Vector3(0, tuning.slopeUp, 0));
    }

    VehicleBox GetBox(Vector3 displacement) => new(Transform.Position + displacement, Transform.Rotation, _boundsSize);

    /// <summary>The box after this tick's driving. Descending is left out, because <see cref="TryFall"/> lands the vehicle without an accident.</summary>
    VehicleBox GetTargetBox(float climb = 0) => GetBox(state.inputDirection with { Y = Math.Max(state.inputDirection.Y, 0) + climb });

    /// <summary>Climbs what is in the way if it is low enough and there is room above it. Anything else is an accident.</summary>
    void TryCollideWithGeometry(VehicleData tuning)
    {
        if (obstacles.FindHighestHit(GetTargetBox()) is not { } top)
            return;
        var climb = top - Transform.Position.Y;
        if (climb <= tuning.slopeUp + VehicleBox.Skin && obstacles.FindHighestHit(GetTargetBox(climb)) is null && obstacles.FindHighestHit(GetBox(new(0, climb, 0))) is null)
            Transform.Position += new Vector3(0, climb, 0);
        else
            HandleAccident(tuning);
    }

    /// <summary>Runs over creatures and villagers. Master only.</summary>
    /// <param name="step">The displacement of one tick.</param>
    void HitAgents(Vector3 step)
    {
        var speed = step.Length();
        if (!settings.hitEntities || speed < settings.entityDamageVelocityThreshold * TickDelta || !HasStateAuthority && speed > MaxSpeed * TickDelta)
            return;
        // Nobody runs over anything with a vehicle that only falls far below, or that was left behind.
        if (FindOwner() is not { } owner || !owner.CanReach(Transform.Position, MaxSpawnDistance))
            return;
        var push = (step * settings.entityHitStrength) with { Y = ThrowUpSpeed };
        var damage = settings.damageEntities ? (int)(speed * settings.damageEntitiesMultiplier) : 0;
        var count = Physics.OverlapBox(Transform.Position, _boundsSize / 2, _cols, Transform.Rotation, entityMask);
        foreach (var collider in _cols.AsSpan(0, count))
        {
            // The driver's own animals follow closely.
            if (collider.OrNull()?.SceneObject.GetInParents<AgentEntity>() is not { } agent || agent is CreatureEntity { creature: var creature } && creature.IsOwnedBy(owner))
                continue;
            agent.ThrowLPC(push);
            agent.HitFor(owner, damage);
        }
    }

    /// <summary>Only movement towards an edge is an accident, so that a vehicle that is already too close can drive away.</summary>
    void LimitWorldBounds(VehicleData tuning)
    {
        var step = state.inputDirection;
        var size = _boundsSize + Vector3.Abs(step) with { Y = Math.Abs(step.Y) / 2 } + Vector3.One;
        var box = new VehicleBox(Transform.Position + step, Transform.Rotation, size).Bounds;
        var max = new Vector3(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeY, WorldConstants.WorldBlockSizeZ) - new Vector3(2);
        if (step.X < 0 && box.Min.X < 1 || step.Z < 0 && box.Min.Z < 1 || step.X > 0 && box.Max.X > max.X || step.Y > 0 && box.Max.Y > max.Y || step.Z > 0 && box.Max.Z > max.Z)
            HandleAccident(tuning);
    }

    /// <summary>A driven aircraft hovers; everything else falls at a constant speed.</summary>
    void TryFall(VehicleData tuning)
    {
        var ground = Math.Max(obstacles.FindGround(GetBox(state.inputDirection with { Y = 0 })), WorldFloor);
        var clearance = Math.Max(Transform.Position.Y - ground, 0);
        state.isGrounded = clearance <= VehicleBox.Skin;
        var gravity = (tuning.type == ETransportType.Ground || !IsActiveVehicle) && Transform.Position.Y > abandonedHeight - MaxAbandonedFall ? -Math.Min(FallSpeed * TickDelta, clearance) : 0;
        state.externalForce = new(0, gravity, 0);
        state.inputDirection.Y = Math.Max(state.inputDirection.Y, -clearance - gravity);
    }

    void HandleAccident(VehicleData tuning)
    {
        if (!tuning.isInvinsible)
            SetDurability(state.durability - _speed * settings.vehicleDamageMultiplier);
        var bounce = tuning.accidentBounce;
        if (tuning.type == ETransportType.Ground)
            state.accumulatedVelocity = state.accumulatedVelocity > 0 ? -bounce : bounce;
        else
        {
            state.accumulatedHeight = Math.Clamp(-state.accumulatedHeight, -bounce, bounce);
            state.accumulatedVelocity = Math.Max(-Math.Abs(state.accumulatedVelocity), -bounce);
        }
        Transform.Rotation = tickStartRotation;
        state.inputDirection *= -2;
        // The rebound must not push the vehicle into whatever is behind it.
        if (obstacles.FindHighestHit(GetTargetBox()) is not null)
            state.inputDirection = default;
    }
}
