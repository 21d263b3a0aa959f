/*
 * Turns input into velocity and applies it in the physics step. Move, the jump, swim and fly
 * methods only change velocity; OnPhysicsStep then resolves the vertical motion, limits the
 * horizontal motion and writes the position once. Both halves share velocity and playerStateData,
 * and the grounded flag set in one step drives auto jump and collision in the next.
 */
namespace Tamberlyn.Game;

/// <summary>
/// Not in use: players move with <see cref="PlayerControllerSAP"/>. This simpler controller runs in the physics step and treats every solid block as a full cube.
/// Its velocity is in blocks per second before the speed of walking, swimming or flying is applied.
/// </summary>
public sealed class PlayerController : PlayerControllerBase
{
    /// <summary>
    /// Limits the change of horizontal velocity to 12 per second, so going from 0 to 1 takes about
    /// 0.083 seconds.
    /// </summary>
    public PlayerController() => inputUpdateSpeed = 12;

    Vector3 HalfExtents => size / 2;

    public override void Move(float horizontal, float vertical)
    {
        if (!Enabled)
            return;
        var input = ProcessMoveInput(horizontal, vertical);
        var maxDelta = inputUpdateSpeed * Time.Delta;
        velocity.X = MovePhysics.MoveTowards(velocity.X, input.X, maxDelta);
        velocity.Z = MovePhysics.MoveTowards(velocity.Z, input.Y, maxDelta);
    }

    /// <summary>The jump's apex is half of the configured height.</summary>
    public override void ForceJump()
    {
        // Needs a negative gravity; a positive one would make the root NaN.
        velocity.Y = MathF.Sqrt(-JumpHeight * playerConfigData.gravity);
        base.ForceJump();
    }

    public override void SwimUp()
    {
        // Max keeps a rise that is already faster than swimMaxY.
        if (Enabled && playerStateData.isSwim)
            velocity.Y = MathF.Max(velocity.Y, playerConfigData.swimMaxY);
    }

    public override void SwimDown()
    {
        if (Enabled && playerStateData.isSwim)
            velocity.Y = -2 * playerConfigData.swimMaxY;
    }

    public override void Fly(float value)
    {
        // Values other than 1 and -1 are ignored. The speed lasts for one physics step, because
        // OnPhysicsStep clears it while flying, so the caller must repeat the call to keep moving.
        if (Enabled && playerMoveState == PlayerMoveState.Fly && value is 1 or -1)
            velocity.Y = 2 * value * playerConfigData.flySpeed;
    }

    public override void SetCrouched(bool value)
    {
        playerStateData.isCrouched = value;
        size.Y = value ? CrouchedHeight : StandingHeight;
    }

    protected override void OnPhysicsStep()
    {
        if (!IsMineCheck())
            return;
        var direction = Transform.TransformDirection(velocity with { Y = 0 });
        // The zero check comes before Normalize, which would return NaN for a zero vector.
        if (isAutoJump && playerStateData is { isCrouched: false, isGrounded: true, isSwim: false } && direction != Vector3.Zero
            && MovePhysics.IsStepAhead(Transform.Position, HalfExtents, Vector3.Normalize(direction)))
            Jump();
        // Runs before the move because it refreshes isGrounded and shortens velocity.Y to what the
        // collision allows; both are used below.
        ApplyGravity();
        var position = Transform.Position;
        var displacement = MovePhysics.ClampDisplacementXZ(position, HalfExtents, direction * (GetSpeed() * Time.PhysicsDelta));
        // Keeps a crouched player from walking off an edge by dropping the whole horizontal move,
        // not just the part beyond the edge.
        if (playerStateData is { isCrouched: true, isGrounded: true } && !HasGroundBelow(position + displacement))
            displacement = default;
        // Measured after clamping, so a player pushing against a wall reports 0.
        horizontalSpeed = displacement.Length() / Time.PhysicsDelta;
        verticalSpeed = MathF.Abs(velocity.Y);
        Transform.Position = position + displacement + new Vector3(0, velocity.Y * Time.PhysicsDelta, 0);
        // Cleared only after the position is written, or the last part of a fall would be lost. A
        // jump survives, because rising clears isGrounded.
        if (playerStateData.isGrounded || playerMoveState == PlayerMoveState.Fly)
            velocity.Y = 0;
        LimitBounds();
    }

    /// <summary>Applies gravity and resolves this step's vertical collision.</summary>
    void ApplyGravity()
    {
        if (playerMoveState == PlayerMoveState.Swim && playerStateData.isSwim)
            velocity.Y = MathF.Max(velocity.Y + playerConfigData.swimGravity * Time.PhysicsDelta, -playerConfigData.swimMaxY);
        else if (playerMoveState != PlayerMoveState.Fly)
            velocity.Y += playerConfigData.gravity * Time.PhysicsDelta;
        // Collision shortens the step, and velocity is derived back from it. At -10 with a delta
        // of 0.02 the step is -0.2; if cut to -0.05, velocity becomes -2.5 and the move ends at
        // the contact.
        var step = velocity.Y * Time.PhysicsDelta;
        // Zero counts as falling so that a resting player stays grounded, while a hit during a
        // rise, as on a ceiling, does not ground the player.
        var isFalling = step <= 0;
        var isHit = MovePhysics.ClampDisplacementY(Transform.Position, HalfExtents, ref step, playerStateData.isGrounded);
        velocity.Y = step / Time.PhysicsDelta;
        playerStateData.isGrounded = isHit && isFalling;
        playerStateData.isJumping &= !playerStateData.isGrounded;
    }

    float GetSpeed()
    {
        // The effect is added before the ratios, so they scale it too: (4 + 1) * 1.5 = 7.5.
        // Acceleration and crouching can both apply.
        var speed = SpeedEffect + playerMoveState switch
        {
            PlayerMoveState.Swim => playerConfigData.swimSpeed,
            PlayerMoveState.Fly => playerConfigData.flySpeed,
            _ => playerConfigData.walkSpeed,
        };
        if (playerStateData.isAccelerated)
            speed *= playerConfigData.accelerationSpeedRation;
        return playerStateData.isCrouched ? speed / playerConfigData.crouchSpeedRation : speed;
    }

    bool HasGroundBelow(Vector3 feet)
    {
        // A zero step tests for contact without moving anything; the adjusted step is discarded.
        var step = 0f;
        return MovePhysics.ClampDisplacementY(feet, HalfExtents, ref step, isGrounded: true);
    }
}
