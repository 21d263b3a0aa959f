namespace Tamberlyn.Game;

/// <summary>
/// Moves the local player. Input and events of the game change its velocity and state at any time; the player's body takes the steps.
/// Off until <see cref="Activate"/>.
/// </summary>
public abstract class PlayerControllerBase : Component
{
    /// <summary>The player's box.</summary>
    public Vector3 size = new(0.6f, StandingHeight, 0.6f);

    /// <summary>How fast the velocity follows the input, each second.</summary>
    public float inputUpdateSpeed = 0.2f;
    public PlayerConfigData playerConfigData = new();
    public PlayerStateData playerStateData = new();
    public PlayerEntity? playerEntity;
    public PlayerMoveState playerMoveState;

    /// <summary>Of the last step, after what stood in the way.</summary>
    public float horizontalSpeed;
    public float verticalSpeed;

    protected const float StandingHeight = 1.8f;
    protected const float CrouchedHeight = 1.3f;
    protected Vector3 velocity;
    bool isMine;

    /// <summary>Upwards, in blocks per second.</summary>
    protected float JumpSpeed => MathF.Sqrt(-1.6f * playerConfigData.jumpHeight * playerConfigData.gravity);

    /// <summary>As the player sees it: x to the right, z ahead.</summary>
    public virtual Vector3 Velocity { get => velocity; set => velocity = value; }

    /// <param name="dt">Seconds of one step.</param>
    public virtual void Activate(float dt)
    {
        playerEntity ??= Get<PlayerEntity>();
        Restrict(false);
    }

    /// <summary>Holds the player where it is, or lets it go.</summary>
    public void Restrict(bool value) => Enabled = !value;

    /// <summary>Pushes the player along the axes of the world: up in blocks per second, along the ground in parts of the player's own speed.</summary>
    public virtual void TryKick(Vector3 vector) { }

    /// <summary>Takes in where the player wants to go: to the right and ahead, -1 to 1.</summary>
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

    /// <summary>Follows a change of the size or a new place.</summary>
    public virtual void ResetShape() { }

    /// <summary>The controller belongs to the local player.</summary>
    public bool IsMineCheck() => isMine || (isMine = playerEntity.Exists() && playerEntity.IsMine);

    /// <summary>Puts a player who left the world back to its edge.</summary>
    public void LimitBounds()
    {
        var most = new Vector3(WorldConstants.WorldBlockSizeX - 1, WorldConstants.WorldBlockSizeY - 1, WorldConstants.WorldBlockSizeZ - 1);
        var place = Transform.Position;
        var inside = Vector3.Clamp(place, Vector3.Zero, most);
        if (inside != place)
            Transform.Position = inside;
    }

    protected override void OnCreate()
    {
        playerEntity ??= Get<PlayerEntity>();
        ResetShape();
        Restrict(true);
    }

    /// <summary>Tells the player that it wants to move, and shortens the input to 1 in all directions.</summary>
    protected Vector2 TakeInput(float horizontal, float vertical)
    {
        if (horizontal != 0 || vertical != 0)
            playerEntity?.OnMove();
        var input = new Vector2(horizontal, vertical);
        return input.LengthSquared() > 1 ? Vector2.Normalize(input) : input;
    }
}
