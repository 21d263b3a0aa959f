namespace Tamberlyn.Game;

/// <summary>The agent's body. Master and mirrors run the same movers, so a mirror predicts what the master computes.</summary>
public abstract partial class Agent
{
    /// <summary>Less than a block per physics step, so that it cannot pass through one.</summary>
    public const float MaxSpeed = 40;

    /// <summary>Slows a push in water or flight, where there is no ground friction. In blocks per second squared.</summary>
    const float Drag = 8;

    /// <summary>The upward speed with which a swimmer climbs a bank.</summary>
    const float ClimbOutSpeed = 4.8f;

    /// <summary>After 8 blocks. Otherwise, somebody in the sky could drop beasts onto others.</summary>
    const float DeadlyFallSpeed = 12.5f;

    const int FreeCellSearchRadius = 2;

    /// <summary>In blocks above the body.</summary>
    const int MaxEscapeHeight = 3;

    static readonly IMover[] moversByState = [MoveSystemProvider.Get<WalkMover>()!, MoveSystemProvider.Get<SwimMover>()!, MoveSystemProvider.Get<FlyMover>()!];

    public Vector3 moveVelocity;
    public Vector3 worldVelocity;
    public Vector2 inputMove;
    public Vector3 targetPoint;
    public Vector3 flightDirection;
    public Vector3 swimDirection;
    public MoveState moveState;
    public bool isMoveByDirection;
    public bool isJumping;
    public bool isGrounded;

    /// <summary>It runs, at twice its speed.</summary>
    public bool isAccelerated;

    public IMover mover => moversByState[(int)moveState];

    public abstract Vector3 Size { get; }
    public abstract bool IsCanMove { get; }
    public abstract bool IsOnGroundLife { get; }
    public abstract float JumpHeight { get; }
    public abstract float WalkSpeed { get; }
    public abstract float SwimSpeed { get; }
    public virtual float FlySpeed => 0;
    public virtual float PrefferableHeight => 0;

    /// <summary>The terminal velocity of a fall.</summary>
    protected virtual float MaxFallSpeed => MaxSpeed;

    /// <summary>Whether its physics pause while its chunk has no blocks.</summary>
    protected virtual bool NeedsGeneratedChunk => true;

    Vector2 IMoveable.InputDirection { get => inputMove; set => inputMove = value; }
    Vector3 IMoveable.TargetPoint { get => targetPoint; set => targetPoint = value; }
    Vector3 IMoveable.MoveVelocity { get => moveVelocity; set => moveVelocity = value; }
    Vector3 IMoveable.WorldVelocity { get => worldVelocity; set => worldVelocity = value; }
    Vector3 IMoveable.SwimDirection { get => swimDirection; set => swimDirection = value; }
    Vector3 IMoveable.FlightDirection { get => flightDirection; set => flightDirection = value; }
    bool IMoveable.IsJumping { get => isJumping; set => isJumping = value; }
    bool IMoveable.IsGrounded { get => isGrounded; set => isGrounded = value; }
    float IMoveable.SwimTime { get => 0; set { } }
    bool IMoveable.IsScaryTarget => isScaryTarget;
    bool IMoveable.IsByDirection => isMoveByDirection;
    bool IMoveable.IsAccelerated => isAccelerated;
    bool IMoveable.IsNeedTurnToTarget => true;
    MoveState IMoveable.MoveState => moveState;

    public bool IsStablePosition(Vector3Int pos) => mover.IsStablePosition(pos);

    public virtual bool IsDangerBlock(Vector3Int pos) => mover.IsDangerBlock(pos);

    public static Vector3 ClampToWorld(Vector3 position) =>
        Vector3.Clamp(position, Vector3.Zero, new(WorldConstants.WorldBlockSizeX - 1, WorldConstants.WorldBlockSizeY - 1, WorldConstants.WorldBlockSizeZ - 1));

    /// <summary>Knock-back: equal pushes upwards and along a yaw in degrees.</summary>
    public void Kick(float direction, float force) => Throw(Vector3.Transform(new(0, force, force), Angles.FromEuler(0, direction, 0)));

    public void Throw(Vector3 direction) => worldVelocity = direction.Length() > MaxSpeed ? Vector3.Normalize(direction) * MaxSpeed : direction;

    public void RotateAt(Vector3 direction)
    {
        if (direction.X != 0 || direction.Z != 0)
            RotationY = Angles.Wrap(MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees);
    }

    /// <summary>Steers towards the target point or along the direction, or else brakes.</summary>
    public void Move(bool isStanding)
    {
        if (!isStanding)
        {
            mover.Move(this);
            return;
        }
        inputMove = default;
        Steering.Accelerate(this);
        if (moveState != MoveState.Walk)
            moveVelocity.Y = moveState == MoveState.Swim && IsOnGroundLife ? MathF.Max(moveVelocity.Y, MovePhysics.SwimMaxY) : 0;
    }

    public void DoPhysics()
    {
        // Without the chunk's blocks it would collide with the bare terrain, ignoring caves and buildings, and fall through floors that players have built.
        if (NeedsGeneratedChunk && (chunk is not { isWasAnyBlockLoadedOnce: true } || IsFloorMissing()))
            return;
        var start = Position;
        moveVelocity.Y = MathF.Max(moveVelocity.Y, -MaxFallSpeed);
        var isFalling = !isGrounded && moveVelocity.Y < -DeadlyFallSpeed;
        mover.DoPhysics(this);
        if (moveState == MoveState.Walk)
        {
            if (isFalling && isGrounded && NetworkManager.IsMasterClient && this is not Creature { isTamed: true })
                Entity.OrNull()?.DieOfFall();
            return;
        }
        var speed = worldVelocity.Length();
        if (speed > 0)
            worldVelocity *= MathF.Max(speed - Drag * Time.PhysicsDelta, 0) / speed;
        var isAtBank = moveVelocity.Z >= 1 && (Position - start with { Y = Position.Y }).Length() < SwimSpeed * Time.PhysicsDelta * 0.7f;
        if (moveState == MoveState.Swim && IsOnGroundLife && isAtBank)
            moveVelocity.Y = ClimbOutSpeed;
    }

    /// <summary>Where a guest's view ends, the chunk below may come later or never.</summary>
    bool IsFloorMissing() => Cell + Vector3Int.Down is var floor && ChunkProvider.SafeGet(floor.X, floor.Y, floor.Z) is { isWasAnyBlockLoadedOnce: false } && WorldEntity.Instance!.Edits.GetRecordedChange(floor) is not null;

    /// <summary>Moves the body out of solid blocks, or from the middle of its cell down onto the ground.</summary>
    public void PlaceOnGround()
    {
        if (!TryLeaveBlocks() && MovePhysics.IsBlocked(Cell + Vector3Int.Down))
            Position = Position with { Y = Cell.Y - 0.5f };
    }

    /// <summary>If the body is inside blocks, moves it to the nearest free cell beside or above. Returns whether it moved.</summary>
    public bool TryLeaveBlocks()
    {
        if (!IsInsideBlocks())
            return false;
        // Farther up may be somebody's house, and this a cave that has just been filled.
        var highest = Cell.Y + (int)MathF.Ceiling(Size.Y * 2) + MaxEscapeHeight;
        for (var origin = Cell; origin.Y <= highest; origin += Vector3Int.Up)
            for (var radius = 0; radius <= FreeCellSearchRadius; radius++)
            {
                var free = new CellBox(origin - new Vector3Int(radius, 0, radius), origin + new Vector3Int(radius, 0, radius))
                    .Where(cell => !BlockUtil.IsOutsideWorld(cell) && CharacterPathFinding.IsCanPass(cell, this)).ToArray();
                if (free.Length == 0)
                    continue;
                Position = ClampToWorld(free.MinBy(cell => Vector3.DistanceSquared(cell, Position)) - Vector3.UnitY / 2);
                return true;
            }
        return false;
    }

    /// <summary>Whether the body's vertical axis passes through a solid block. Land that isn't generated yet may have been dug out.</summary>
    public bool IsInsideBlocks()
    {
        var top = Vector3Int.CellOf(Position + Vector3.UnitY * (Size.Y * 2 - FootClearance)).Y;
        for (var cell = Cell; cell.Y <= top; cell += Vector3Int.Up)
            if (MovePhysics.IsBlocked(cell) && ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isWasAnyBlockLoadedOnce: true })
                return true;
        return false;
    }
}
