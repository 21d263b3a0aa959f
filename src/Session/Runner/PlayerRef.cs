namespace Tamberlyn.Session;

/// <summary>Identifies a player in a session. The default value means no player and has the id -1.</summary>
public readonly struct PlayerRef : IEquatable<PlayerRef>
{
    readonly int rawId;

    public PlayerRef(int id) => rawId = Math.Max(id, 0);

    public static PlayerRef None => default;

    public int Id => rawId > 0 ? rawId : -1;

    public bool IsNone => rawId == 0;

    internal int RawId => rawId;

    public static bool operator ==(PlayerRef a, PlayerRef b) => a.rawId == b.rawId;
    public static bool operator !=(PlayerRef a, PlayerRef b) => a.rawId != b.rawId;

    public bool Equals(PlayerRef other) => rawId == other.rawId;
    public override bool Equals(object? other) => other is PlayerRef player && Equals(player);
    public override int GetHashCode() => rawId;
    public override string ToString() => IsNone ? "no player" : $"player {rawId}";
}
