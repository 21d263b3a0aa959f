namespace Tamberlyn.Game;

/// <summary>An animal or monster, owned by the chunk it stands in.</summary>
public sealed partial class Creature
{
    public Chunk? chunk;
    public CreatureStats stats = new();
    public CreatureData? CreatureData;
    public PlayerEntity? masterPlayer;
    public bool usedAsMount;

    /// <summary>It is running.</summary>
    public bool isAccelerated;

    /// <summary>The owner's user id. It is not saved, so it is null for a creature that was tamed in an earlier session.</summary>
    string? masterId;

    public Vector3 Position { get => stats.position; set => stats.position = value; }

    /// <summary>Makes it the player's tamed creature.</summary>
    public void SetOwner(PlayerEntity player) => (stats.isTamed, stats.masterNick, masterId, masterPlayer) = (true, player.Nickname, player.Guid, player);

    public bool IsOwnedBy(PlayerEntity player) => player.Is(masterId, stats.masterNick);

    public Vector3 Velocity { get; set; }

    public int Health { get; set; }

    public void TakeDamageLPC(int damage) => Health = Math.Max(Health - damage, 0);

    public void ThrowLPC(Vector3 velocity) => Velocity = velocity;
}
