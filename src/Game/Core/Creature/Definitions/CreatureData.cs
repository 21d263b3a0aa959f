namespace Tamberlyn.Game;

/// <summary>Definition of a kind of animal or monster, from assets/DataBase/Creatures. Speeds are in blocks per second and double when it runs.</summary>
public sealed partial class CreatureData : InhabitantData
{
    public enum CreatureType { Character, Animal, Bird, Fish }

    public enum BehaviourType { Friendly, Neutral, Enemy }

    /// <summary>The definition's name. It keys a player's pets.</summary>
    public string title = "";
    public LocalizationString localizeTitle = new();

    // On Easy; see Health and Damage.
    public int health = 1;
    public int damage;

    /// <summary>Twice the height of a jump's apex.</summary>
    public float jumpHeight = 2.6f;
    public float flySpeed;
    public float walkSpeed;
    public float swimSpeed;

    /// <summary>Accepted in data files but unused.</summary>
    public float runSpeed;

    /// <summary>Measured from its center.</summary>
    public float attackRange;
    public float attackDelay = 1.3f;

    /// <summary>Experience for the player who kills it.</summary>
    public int exp;
    public CreatureType creatureType = CreatureType.Animal;
    public BehaviourType behaviourType;

    /// <summary>It attacks unprovoked, whatever its <see cref="behaviourType"/>.</summary>
    public bool isAlwaysAgressive;

    /// <summary>Half extents of the box that collides with blocks. It is also added to a rider's box.</summary>
    public Vector3 colliderSize;
    public float modelSize = 1;

    // Position and scale of the taming effect.
    public Vector3 EffectPositionOffset;
    public float EffectSizeModifier = 1;

    public float prefferableDepth = 2;
    public float prefferableHeight = 10;

    /// <summary>A resting bird flees from a player within <see cref="scaryRadius"/>.</summary>
    public bool isScaredByPlayer;
    public float scaryRadius;

    /// <summary>Indexed by the animator's "IdleNum" parameter.</summary>
    public AnimationClip[] idleAnimations = [];
    public DropData[] drops = [];

    public bool canBeTamed;
    public bool canBeMounted;

    // Riding: the speed, the rider's offset from the seat, and what is added to the rider's camera position.
    public float mountedSpeed;
    public Vector3 riderOffset;
    public Vector3 cameraOffset;

    public ItemFoodData[] foodForTamed = [];

    /// <summary>Added to the position of the camera that shows it as a player's killer.</summary>
    public Vector3 killerCameraOffset;
    public Vector3 healthBarOffset;
    public Vector3 healthBarSize = Vector3.One;

    public AudioClip[] idle = [];
    public AudioClip[] attack = [];
    public AudioClip[] movement = [];
    public AudioClip[] takeDamage = [];
    public AudioClip[] death = [];

    /// <summary>Maximum health at the world's difficulty.</summary>
    public int Health => health * DifficultyFactor;

    public int Damage => damage * DifficultyFactor;

    static int DifficultyFactor => WorldEntity.Instance?.difficulty switch { WorldDifficulty.Medium => 2, WorldDifficulty.Hard => 3, _ => 1 };

    /// <summary>
    /// Creates a creature bound to the chunk at the position, without adding it to that chunk. Returns null for an unknown id or a position
    /// without a chunk. Safe on any thread.
    /// </summary>
    public static Creature? CreateCreature(int id, Vector3Int position, float rotationY) =>
        ChunkProvider.SafeGet(position.X, position.Y, position.Z) is { } chunk && CreatureDataBase.Get(id) is { } data
            ? new Creature { chunk = chunk, creatureStats = new() { id = id, position = position, rotationY = rotationY, health = data.Health } }
            : null;

    public string GetTranslatedTitle() => localizeTitle.Get();

    public bool CanBeTamedWith(ItemFoodData? foodData) => canBeTamed && foodData is not null && Array.Exists(foodForTamed, food => food.GetID() == foodData.GetID());
}
