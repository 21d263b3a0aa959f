namespace Tamberlyn.Game;

/// <summary>Definition of a kind of villager, from assets/DataBase/CharacterDataBase.yaml. Speeds double when it runs, and again near a player.</summary>
public sealed partial class CharacterData : InhabitantData
{
    /// <summary>The state it starts in. Stay makes it a standing trader.</summary>
    public enum CharacterBehaviourState { Idle, Stay }

    /// <summary>When hit, a friendly one flees and the others fight. An enemy also attacks unprovoked at night.</summary>
    public enum CharacterBehaviourType { Friendly, Neutral, Enemy }

    public enum CharacterType { Character, Animal, Bird, Fish }

    /// <summary>The definition's name.</summary>
    public string title = "";
    public LocalizationString localizeTitle = new();

    /// <summary>Maximum health.</summary>
    public int health = 1;

    /// <summary>The share of incoming damage that it ignores.</summary>
    public float damageReduction;
    public int damage;
    public float attackRange;
    public float attackDelay;

    /// <summary>Experience for the player who kills it.</summary>
    public int exp;

    /// <summary>Null unless it is a trader.</summary>
    public TradeDataBase? tradeDatabase;

    /// <summary>Its model, with a <see cref="CharacterSMR"/> on the root.</summary>
    public Template? spawnPrefab;
    public BaseData? itemInHand;

    /// <summary>It respawns outside the adventure area.</summary>
    public bool isAvoidSafeArea;

    // One healing rest: its seconds, the share of the maximum health that it restores, and the share below which it starts at once.
    public float caringTime = 4;
    public float restoreHealthValue = 0.5f;
    public float restoreHealthThreshold = 0.5f;

    /// <summary>Seconds of one meal.</summary>
    public float eatingTime = 5;

    /// <summary>Half extents of the box that collides with blocks.</summary>
    public Vector3 size = new(0.3002f, 0.5002f, 0.3002f);
    public CharacterBehaviourState behaviourState;
    public CharacterBehaviourType behaviourType;

    /// <summary>Its look is drawn once, from <see cref="randomLook"/> or else from all parts.</summary>
    public bool isRandomSkin;
    public SkinRandomDescriptor? randomLook;

    // Indexes into the lists of DataBase/Looks.yaml; -1 for none.
    public int skinId;
    public int eyesId;
    public int hairId;
    public int hairColorId;
    public int hatId = -1;
    public int shirtId;
    public int pantsId;
    public int glovesId = -1;
    public int shoesId = -1;
    public int cloakId = -1;

    /// <summary>Only a Character swims.</summary>
    public CharacterType characterType;

    /// <summary>Twice the height of a jump's apex.</summary>
    public float jumpHeight;
    public float flySpeed;
    public float walkSpeed;
    public float swimSpeed;
    public DropData[] drops = [];
    public CharacterAudioData audio = new();

    // Accepted in data files but unused.
    public AnimationClip[] idleAnimations = [];
    public int expirienceForKill = 10;

    /// <summary>
    /// Creates a villager bound to the chunk at the position, without adding it to that chunk. Returns null for an unknown id or a position
    /// without a chunk.
    /// </summary>
    public static Character? CreateCharacter(int id, Vector3Int position, float rotationY)
    {
        if (id < 0 || CharacterDataBase.Get(id) is not { } data || ChunkProvider.SafeGet(position.X, position.Y, position.Z) is not { } chunk)
            return null;
        var character = CharacterSpawner.CreateCharacter(data, CharacterSpawner.CreateStats(data, position, rotationY), chunk);
        character.SetState("Idle");
        return character;
    }

    public string GetTranslatedTitle() => localizeTitle.Get();

    /// <summary>The damage that it takes from a hit. Halves round to the even number.</summary>
    public int ReduceDamage(int hitDamage) => (int)Math.Round((1 - damageReduction) * (double)hitDamage);

    public override bool IsHostile => behaviourType == CharacterBehaviourType.Enemy;
    public override bool IsStanding => behaviourState == CharacterBehaviourState.Stay;
    public override Vector3 HalfExtents => size;
}
