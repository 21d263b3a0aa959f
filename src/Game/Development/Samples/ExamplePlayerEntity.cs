/*
 * Keeps a player's health, speed and jump permission, and reports damage, points and jumps through
 * events. ApplyDamage derives CanJump from the remaining Health, and HandleJump consults it before
 * counting a jump.
 */
namespace Tamberlyn.Game;

/// <summary>A sample of how components are written here: constants, switches, events, properties, and what callers use before what they don't.</summary>
public sealed class ExamplePlayerEntity : Component
{
    public const int MAX_HEALTH = 100;
    public const float WALK_SPEED = 2;

    public enum MoveState { Idle, Walking, Running }

    public static bool isDebug;
    public static int PlayerCount;

    /// <summary>
    /// Grows only while OnJumpsMade has a subscriber, since ?. otherwise skips evaluating ++jumps;
    /// the first counted jump reports 1.
    /// </summary>
    int jumps;

    public event Action<int>? OnHealthChanged;
    public event Action<int>? OnScoreChanged;
    public event Action<int>? OnJumpsMade;

    public int Health { get; set; } = MAX_HEALTH;

    public float MoveSpeed { get; set; } = WALK_SPEED;

    public bool CanJump { get; set; } = true;

    public string PlayerName { get; set; } = "Player";

    /// <summary>The dead feel nothing; whoever dies here is gone.</summary>
    public void ApplyDamage(int damage)
    {
        Log.D(isDebug, "");
        if (Health <= 0)
            return;
        Health -= damage;
        // Health is not clamped, so 30 minus 50 damage reports -20. Listeners run before CanJump
        // is updated and the object is destroyed.
        OnHealthChanged?.Invoke(Health);
        CanJump = Health >= 1;
        if (!CanJump)
            Destroy(SceneObject);
    }

    /// <summary>
    /// Passes on the points just gained; no total is kept here.
    /// </summary>
    public void IncreaseScore(int points) => OnScoreChanged?.Invoke(points);

    /// <summary>
    /// Running gives 4, Walking 2, and Idle or an undefined value 0.
    /// </summary>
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
        Log.D(isDebug, StringBuilderUtil.Build("PlayerEntity initialized.", $"Current player count: {PlayerCount}", $"Initial health: {Health}"));
}
