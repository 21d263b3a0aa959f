using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// The player controller: sweeps the player's box against the block colliders once per network tick.
/// Its velocity is the displacement per tick, before the walking, swimming or flying speed is applied.
/// </summary>
public sealed partial class PlayerControllerSAP : PlayerControllerBase
{
    /// <summary>The apex of a jump, as a fraction of the configured height.</summary>
    const float JumpApexFraction = 0.8f;

    /// <summary>The player's collision box.</summary>
    public readonly BoxShape playerBoxShape = new();

    /// <summary>Knockback in world space. It lasts until the player lands, and decays while swimming or flying.</summary>
    public Vector3 kickVector;

    /// <summary>Whether the player can steer during knockback.</summary>
    public bool isCanControllWhileKicked;

    /// <summary>Physics layers that the player collides with in addition to blocks.</summary>
    public int vehicleLayerMask;

    /// <summary>Resting height of the feet when swimming at the surface; null in deep water.</summary>
    public float? floatingHeight;

    /// <summary>Whether the last step had a horizontal collision.</summary>
    public bool isHasHorizontalCollisionBefore;

    readonly List<BoxShapeStruct> cachedColliders = [];
    readonly PhysicSap.CalcCollision calc;
    readonly RayHit[] cols = new RayHit[8];
    float deltaPhys = Runner.TickDelta;
    bool hasReportedMovement;
    bool isStandingUp;

    /// <summary>The part of the size that belongs to the mount.</summary>
    Vector3 mountSize;

    /// <summary>The speed of a diver who swims up, in blocks per second.</summary>
    public float RiseSpeed => playerConfigData.swimMaxY + playerConfigData.swimGravity * deltaPhys;

    public PlayerControllerSAP() => calc = new PhysicSap.CalcCollision(playerBoxShape, cachedColliders, PhysicSap.CalcCollision.Slide);

    /// <summary>Whether crouching is requested. False while the player stays crouched only because of a low ceiling.</summary>
    public bool IsCrouchRequested => playerStateData.isCrouched && !isStandingUp;

    public override void Activate(float dt)
    {
        deltaPhys = dt;
        base.Activate(dt);
    }

    public override void Move(float horizontal, float vertical)
    {
        if (!Enabled)
            return;
        var target = ProcessMoveInput(horizontal, vertical) * deltaPhys;
        if (player?.Entity.involuntaryMoved is { IsMoved: true } pull)
        {
            velocity = (Transform.InverseTransformDirection(pull.GetMovement(Transform.Position)) * deltaPhys) with { Y = velocity.Y };
            return;
        }
        if (!isCanControllWhileKicked && (kickVector.X != 0 || kickVector.Z != 0))
            return;
        var maxDelta = new Vector2(inputUpdateSpeed * deltaPhys);
        var change = Vector2.Clamp(target - new Vector2(velocity.X, velocity.Z), -maxDelta, maxDelta);
        velocity += new Vector3(change.X, 0, change.Y);
    }

    /// <summary>On a ladder, jumping lets go of it.</summary>
    public override void Jump()
    {
        if (!Enabled || playerMoveState != PlayerMoveState.Stair)
            base.Jump();
        else
            playerStateData.isJumping = true;
    }

    public override void ForceJump()
    {
        var apex = MathF.Max(JumpApexFraction * JumpHeight, GetRiseOutOfLiquid());
        velocity.Y = MathF.Sqrt(-2 * apex * playerConfigData.gravity) * deltaPhys;
        base.ForceJump();
    }

    public override void SwimUp()
    {
        if (!Enabled || !playerStateData.isSwim)
            return;
        var rise = playerConfigData.swimMaxY * deltaPhys;
        velocity.Y = floatingHeight is { } height ? MathF.Min(rise, (height - Transform.Position.Y) * 0.15f) : MathF.Max(velocity.Y, rise);
    }

    public override void SwimDown()
    {
        if (Enabled && playerStateData.isSwim)
            velocity.Y = -2 * playerConfigData.swimMaxY * deltaPhys;
    }

    public override void Fly(float value)
    {
        if (Enabled && playerMoveState == PlayerMoveState.Fly && value is 1 or -1)
            velocity.Y = 2 * value * (playerConfigData.flySpeed + SpeedEffect) * deltaPhys;
    }

    /// <summary>Under a low ceiling the player stands up later, when there is room.</summary>
    public override void SetCrouched(bool value)
    {
        isStandingUp = !value && playerStateData.isCrouched;
        if (value)
            SetHeight(CrouchedHeight);
        else
            TryStandUp();
    }

    public override void TryKick(Vector3 vector) => kickVector = playerStateData.isGrounded ? vector : vector with { Y = 0 };

    public override void ResetShape()
    {
        playerBoxShape.Set(Transform.Position + new Vector3(0, size.Y / 2, 0), size);
        playerBoxShape.InitPosCorner();
    }

    /// <summary>Enlarges the box by a mount's size; zero restores it.</summary>
    public void SetMountSize(Vector3 value)
    {
        size += value - mountSize;
        mountSize = value;
        ResetShape();
    }

    void TryStandUp()
    {
        if (!isStandingUp || !HasRoomAt(Transform.Position, StandingHeight))
            return;
        isStandingUp = false;
        SetHeight(StandingHeight);
        // Drop the remaining horizontal velocity, which could carry the player off an edge.
        velocity = new Vector3(0, velocity.Y, 0);
    }

    void SetHeight(float height)
    {
        playerStateData.isCrouched = height == CrouchedHeight;
        size.Y = height + mountSize.Y;
        ResetShape();
    }
}
