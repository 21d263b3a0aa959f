namespace Tamberlyn.Game;

/// <summary>
/// Moves the local player. Input and game events may change its velocity and state at any time; subclasses apply the movement in fixed steps.
/// Disabled until <see cref="Activate"/> is called.
/// </summary>
public abstract class PlayerControllerBase : Component
{
    /// <summary>Size of the player's bounding box.</summary>
    public Vector3 size = new(0.6f, StandingHeight, 0.6f);

    /// <summary>Rate at which the velocity approaches the input.</summary>
    public float inputUpdateSpeed = 0.2f;
    public PlayerConfigData playerConfigData = new();
    public PlayerStateData playerStateData = new();
    public LocalPlayer? player;
    public PlayerMoveState playerMoveState;

    /// <summary>Whether the player jumps onto steps without a key.</summary>
    public bool isAutoJump;

    /// <summary>Speed in the last step, after collisions.</summary>
    public float horizontalSpeed;
    public float verticalSpeed;

    protected const float StandingHeight = 1.8f;
    protected const float CrouchedHeight = 1.3f;
    protected Vector3 velocity;

    /// <summary>The console can set a negative height, which has no jump speed.</summary>
    protected float JumpHeight => MathF.Max(playerConfigData.jumpHeight, 0);

    /// <summary>What a speed potion adds to every speed, in blocks per second.</summary>
    protected int SpeedEffect => player?.GetEffectValue(ItemPotionData.PotionType.Speed) ?? 0;

    /// <summary>In local space: X is right, Z is forward.</summary>
    public virtual Vector3 Velocity { get => velocity; set => velocity = value; }

    /// <param name="dt">Duration of one step, in seconds.</param>
    public virtual void Activate(float dt)
    {
        player ??= Get<PlayerEntity>()?.Local;
        Restrict(false);
    }

    /// <summary>Freezes or unfreezes the player.</summary>
    public void Restrict(bool value) => Enabled = !value;

    /// <summary>Applies knockback in world space: Y in blocks per second, X and Z as multiples of the player's speed.</summary>
    public virtual void TryKick(Vector3 vector) { }

    /// <summary>Sets the movement input: right and forward, each -1 to 1.</summary>
    public virtual void Move(float horizontal, float vertical) { }

    public virtual void Jump()
    {
        if (Enabled && playerStateData is { isGrounded: true, isJumping: false })
            ForceJump();
    }

    public virtual void ForceJump()
    {
        playerStateData.isJumping = true;
        playerStateData.isGrounded = false;
    }

    public virtual void SwimUp() { }

    public virtual void SwimDown() { }

    /// <summary>1 is up, -1 down.</summary>
    public void Swim(float value)
    {
        if (!Enabled || playerMoveState != PlayerMoveState.Swim)
            return;
        if (value == 1)
            SwimUp();
        else if (value == -1)
            SwimDown();
    }

    /// <summary>1 is up, -1 down.</summary>
    public virtual void Fly(float value) { }

    public virtual void SetCrouched(bool value) { }

    /// <summary>Updates the collision box after a change of size or position.</summary>
    public virtual void ResetShape() { }

    /// <summary>Whether the controller belongs to the local player.</summary>
    public bool IsMineCheck() => player is { Entity.IsMine: true };

    /// <summary>Clamps the position to the world bounds.</summary>
    public void LimitBounds()
    {
        var max = new Vector3(WorldConstants.WorldBlockSizeX - 1, WorldConstants.WorldBlockSizeY - 1, WorldConstants.WorldBlockSizeZ - 1);
        var position = Transform.Position;
        var inside = Vector3.Clamp(position, Vector3.Zero, max);
        if (inside != position)
            Transform.Position = inside;
    }

    protected override void OnCreate()
    {
        player ??= Get<PlayerEntity>()?.Local;
        ResetShape();
        Restrict(true);
    }

    /// <summary>Raises the player's move event for nonzero input, and clamps the input to length 1.</summary>
    protected Vector2 ProcessMoveInput(float horizontal, float vertical)
    {
        if (horizontal != 0 || vertical != 0)
            player?.OnMove();
        var input = new Vector2(horizontal, vertical);
        return input.LengthSquared() > 1 ? Vector2.Normalize(input) : input;
    }
}
