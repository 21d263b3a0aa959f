namespace Tamberlyn.Game;

/// <summary>Not a player, but a sample of member order in components: constants, fields, events, properties, public methods, then the rest.</summary>
public sealed class ExamplePlayerEntity : Component
{
    public const int MAX_HEALTH = 100;
    public const float WALK_SPEED = 2;

    public enum MoveState { Idle, Walking, Running }

    public static bool isDebug;
    public static int PlayerCount;

    int jumps;

    public event Action<int>? OnHealthChanged;
    public event Action<int>? OnScoreChanged;
    public event Action<int>? OnJumpsMade;

    public int Health { get; set; } = MAX_HEALTH;

    public float MoveSpeed { get; set; } = WALK_SPEED;

    public bool CanJump { get; set; } = true;

    public string PlayerName { get; set; } = "Player";

    /// <summary>Destroys the object when health runs out. Does nothing if it is already dead.</summary>
    public void ApplyDamage(int damage)
    {
        Log.D(isDebug, "");
        if (Health <= 0)
            return;
        Health -= damage;
        OnHealthChanged?.Invoke(Health);
        CanJump = Health >= 1;
        if (!CanJump)
            Destroy(SceneObject);
    }

    public void IncreaseScore(int points) => OnScoreChanged?.Invoke(points);

    public void ChangeMovementState(MoveState state) => MoveSpeed = state switch
    {
        MoveState.Running => WALK_SPEED * 2,
        MoveState.Walking => WALK_SPEED,
        _ => 0,
    };

    public void HandleJump()
    {
        if (CanJump)
            OnJumpsMade?.Invoke(++jumps);
    }

    protected override void OnStart() =>
        Log.D(isDebug, StringBuilderUtil.Build("PlayerEntity initialized.", "Starting with default settings.",
            $"Current player count: {PlayerCount}", "Debug information enabled.", $"Initial health: {Health}"));
}
