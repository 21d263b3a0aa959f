namespace Tamberlyn.Game;

/// <summary>A villager, owned by the chunk it stands in.</summary>
public sealed partial class Character
{
    public Chunk? chunk;
    public CharacterStats stats = new();

    /// <summary>Null unless a player has edited its appearance.</summary>
    public CharacterCustomizationStats? customization;

    public CharacterEntity? characterEntity;

    /// <summary>The player that a hostile villager is after.</summary>
    public PlayerEntity? targetPlayer;

    /// <summary>Whether it is a threat against which that player's tamed creatures fight.</summary>
    public bool IsAttacking(PlayerEntity player) => targetPlayer == player && stats.health > 0;

    public Vector3 Position { get => stats.position; set => stats.position = value; }

    public Vector3 Velocity { get; set; }

    public int Health { get; set; }

    public void TakeDamageCharacterLPC(int damage) => Health = Math.Max(Health - damage, 0);

    public void ThrowLPC(Vector3 velocity) => Velocity = velocity;
}
