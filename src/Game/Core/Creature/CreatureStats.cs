namespace Tamberlyn.Game;

/// <summary>The saved state of one creature. Field names and order are part of the file and network format.</summary>
[Serializable]
public sealed class CreatureStats
{
    /// <summary>The <see cref="CreatureData.id"/>.</summary>
    public int id;
    public Vector3 position;
    public bool isPet;
    public bool isTamed;

    /// <summary>The owner's nickname; null if it never had one.</summary>
    public string? masterNick;
    public float rotationY;
    public float health;

    /// <summary>The creature is angry, and still is when it next becomes active.</summary>
    public bool isLoadAgression;

    // Bounds of the area it keeps to. The defaults enclose the largest world.
    public Vector3Int minAreaSize = new(-1, -1, -1);
    public Vector3Int maxAreaSize = new(1025, 1025, 1025);

    /// <summary>It does not respawn.</summary>
    public bool destroyOnDeath;
    public bool isWasSpawnedNearPlayer;

    public CreatureStats Clone() => (CreatureStats)MemberwiseClone();
}
