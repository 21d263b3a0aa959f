namespace Tamberlyn.Game;

/// <summary>The saved state of one villager. Field names and order are part of the file and network format.</summary>
[Serializable]
public sealed class CharacterStats
{
    /// <summary>The <see cref="CharacterData.id"/>.</summary>
    public int id;
    public Vector3 position;
    public float rotationY;
    public float health;

    /// <summary>The name of its behaviour state; empty between two states.</summary>
    public string state = "";

    // Bounds of the area it keeps to. The defaults enclose the largest world.
    public Vector3Int minAreaSize = new(-1, -1, -1);
    public Vector3Int maxAreaSize = new(1025, 1025, 1025);

    /// <summary>It does not respawn.</summary>
    public bool destroyOnDeath;

    /// <summary>Where it lived before anybody could lead it away. Older saves lack it.</summary>
    public Vector3 home;

    public bool IsAlive => health > 0;

    public bool IsDead => health <= 0;

    /// <summary>The nearest point of the area it keeps to.</summary>
    public Vector3 ClampToArea(Vector3 point) => Vector3.Min(Vector3.Max(point, minAreaSize), maxAreaSize);

    public CharacterStats Clone() => (CharacterStats)MemberwiseClone();
}
