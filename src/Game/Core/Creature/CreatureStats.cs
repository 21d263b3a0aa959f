namespace Tamberlyn.Game;

/// <summary>The saved state of one creature. Field names and order are part of the file and network format.</summary>
[Serializable]
public sealed partial class CreatureStats
{
    /// <summary>The <see cref="CreatureData.id"/>.</summary>
    public int id;
    public Vector3 position;
    public bool isPet;
    public bool isTamed;

    /// <summary>The owner's nickname; null if it never had one.</summary>
    public string? masterNick;

    /// <summary>The owner's user id. Older saves lack it, so their owner is found by nickname.</summary>
    public string? masterId;
    public float rotationY;
    public float health;

    /// <summary>The creature is angry. Only saved: one that becomes active is calm, because whoever is there has done nothing to it.</summary>
    public bool isLoadAgression;

    static readonly Vector3Int unlimitedMin = new(-1, -1, -1), unlimitedMax = new(1025, 1025, 1025);

    // Bounds of the area it keeps to. The defaults enclose the largest world.
    public Vector3Int minAreaSize = unlimitedMin;
    public Vector3Int maxAreaSize = unlimitedMax;

    /// <summary>It does not respawn.</summary>
    public bool destroyOnDeath;

    /// <summary>It was spawned for a player underground, and attacks unprovoked.</summary>
    public bool isWasSpawnedNearPlayer;

    /// <summary>Where it lived before anybody could lead it away. Older saves lack it.</summary>
    public Vector3 home;

    public bool IsDead => health <= 0;

    /// <summary>The host has confined it to an area, such as an arena or a dungeon.</summary>
    public bool HasArea => minAreaSize != unlimitedMin || maxAreaSize != unlimitedMax;

    /// <summary>The nearest point of the area it keeps to.</summary>
    public Vector3 ClampToArea(Vector3 point) => Vector3.Min(Vector3.Max(point, minAreaSize), maxAreaSize);

    public CreatureStats Clone() => (CreatureStats)MemberwiseClone();
}
