using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// The controller of players: takes their box through the boxes of the blocks, one network tick at a time.
/// Its velocity is the way of one tick, before the speed of walking, swimming or flying is applied.
/// </summary>
public sealed partial class PlayerControllerSAP : PlayerControllerBase
{
    /// <summary>The player's body among the blocks.</summary>
    public readonly BoxShape playerBoxShape = new();

    /// <summary>A push from outside, along the axes of the world. It lasts until the player lands; water and flying wear it down.</summary>
    public Vector3 kickVector;

    /// <summary>Who is pushed can still steer.</summary>
    public bool isCanControllWhileKicked;

    /// <summary>What carries and stops players besides blocks.</summary>
    public int vehicleLayerMask;

    /// <summary>Where the feet of one who swims at the surface come to rest; null in deep water.</summary>
    public float? floatingHeight;

    /// <summary>The last step was stopped by something at the side.</summary>
    public bool isHasHorizontalCollisionBefore;

    readonly List<BoxShapeStruct> cachedColliders = [];
    readonly PhysicSap.CalcCollision calc;
    readonly RayHit[] cols = new RayHit[8];
    float deltaPhys = Runner.TickDelta;
    bool isStandingUp;

    public PlayerControllerSAP() => calc = new PhysicSap.CalcCollision(playerBoxShape, cachedColliders, PhysicSap.CalcCollision.Slide);

    /// <summary>The player means to crouch, even if a low ceiling keeps one down who doesn't.</summary>
    public bool IsCrouchWanted => playerStateData.isCrouched && !isStandingUp;

    public override void Activate(float dt)
    {
        deltaPhys = dt;
        base.Activate(dt);
    }

    public override void Move(float horizontal, float vertical)
    {
        if (!Enabled)
            return;
        var target = TakeInput(horizontal, vertical) * deltaPhys;
        if (!isCanControllWhileKicked && (kickVector.X != 0 || kickVector.Z != 0))
            return;
        var most = new Vector2(inputUpdateSpeed * deltaPhys);
        var way = Vector2.Clamp(target - new Vector2(velocity.X, velocity.Z), -most, most);
        velocity += new Vector3(way.X, 0, way.Y);
    }

    /// <summary>Who hangs on a ladder lets go.</summary>
    public override void Jump()
    {
        if (!Enabled || playerMoveState != PlayerMoveState.Stair)
            base.Jump();
        else
            playerStateData.isJumping = true;
    }

    public override void ForceJump()
    {
        velocity.Y = JumpSpeed * deltaPhys;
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
            velocity.Y = 2 * value * playerConfigData.flySpeed * deltaPhys;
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

    void TryStandUp()
    {
        if (!isStandingUp || !IsFree(Transform.Position, StandingHeight))
            return;
        isStandingUp = false;
        SetHeight(StandingHeight);
        // At an edge the rest of the last step would lead over it.
        velocity = new Vector3(0, velocity.Y, 0);
    }

    void SetHeight(float height)
    {
        playerStateData.isCrouched = height == CrouchedHeight;
        size.Y = height;
        ResetShape();
    }
}
