namespace Tamberlyn.Session;

/// <summary>Identifies a player in a session. The default value means no player and has the id -1.</summary>
public readonly struct PlayerRef : IEquatable<PlayerRef>
{
    readonly int number;

    public PlayerRef(int id) => number = Math.Max(id, 0);

    public static PlayerRef None => default;

    public int Id => number > 0 ? number : -1;

    public bool IsNone => number == 0;

    internal int Number => number;

    public static bool operator ==(PlayerRef a, PlayerRef b) => a.number == b.number;
    public static bool operator !=(PlayerRef a, PlayerRef b) => a.number != b.number;

    public bool Equals(PlayerRef other) => number == other.number;
    public override bool Equals(object? other) => other is PlayerRef player && Equals(player);
    public override int GetHashCode() => number;
    public override string ToString() => IsNone ? "no player" : $"player {number}";
}
