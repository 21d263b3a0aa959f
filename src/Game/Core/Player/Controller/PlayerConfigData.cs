namespace Tamberlyn.Game;

/// <summary>
/// Player tuning values, loaded from "Settings/Player". Speeds are in blocks per second and gravity in blocks per second squared;
/// the controller converts them to per-tick values.
/// </summary>
public sealed class PlayerConfigData
{
    public int maxHealth;
    public int baseDamage;
    public float walkSpeed;
    public float flySpeed;
    public float swimSpeed;

    /// <summary>Speed on ladders.</summary>
    public float stairSpeed;
    public float stairGravity = -4.9f;
    public float stairMinY = -4.9f;
    public float stairMaxY = 9.8f;

    /// <summary>Crouching divides the speed by this.</summary>
    public float crouchSpeedRation;

    /// <summary>Sprinting multiplies the speed by this.</summary>
    public float accelerationSpeedRation;

    /// <summary>The jump's apex is 0.8 times this.</summary>
    public float jumpHeight;
    public float gravity;
    public float swimGravity = -4.9f;

    /// <summary>The speed of rising and sinking in water.</summary>
    public float swimMaxY = 2;

    /// <summary>Reach for block interaction, in blocks.</summary>
    public float touchDistance;
    public float attackDistance = 3;

    /// <summary>Reach for talking, feeding, mounting and entering, in blocks.</summary>
    public float useDistance = 5;

    /// <summary>Search radius for a new position when the player is stuck, in chunks.</summary>
    public int spawnChunkRadius = 4;
    public float defaultKickForce = 1;

    /// <summary>The quickbar of a new player in creative play.</summary>
    public BaseData[] quickbar = [];

    /// <summary>Seconds per hunger step on easy difficulty.</summary>
    public float hungerTime;
    public float thirstTime;

    public RegenerationConfig regeneration = new();
    public DrowningConfig drowning = new();
    public FireConfig firedByFire = new();
    public LavaConfig lavaDamage = new();
    public WebConfig slowedByWeb = new();
    public FishingConfig fishing = new();
    public DraggingConfig dragging = new();

    public float HungerTime => hungerTime * DifficultyFactor;

    public float ThirstTime => thirstTime * DifficultyFactor;

    static float DifficultyFactor => WorldEntity.Instance?.difficulty switch { WorldDifficulty.Medium => 1.5f, WorldDifficulty.Hard => 2, _ => 1 };

    /// <summary>Returns a new instance for each player, because power-ups and commands modify it.</summary>
    public static PlayerConfigData Load() => DataReader.Read<PlayerConfigData>(LoadFile());

    /// <summary>Throws for a value that would leave players unable to move, reach or live.</summary>
    public static void Check(DataNode file)
    {
        var data = DataReader.Read<PlayerConfigData>(file);
        (string Name, float Value)[] positiveValues =
        [
            (nameof(maxHealth), data.maxHealth), (nameof(walkSpeed), data.walkSpeed), (nameof(flySpeed), data.flySpeed),
            (nameof(swimSpeed), data.swimSpeed), (nameof(stairSpeed), data.stairSpeed), (nameof(crouchSpeedRation), data.crouchSpeedRation),
            (nameof(accelerationSpeedRation), data.accelerationSpeedRation), (nameof(jumpHeight), data.jumpHeight), (nameof(touchDistance), data.touchDistance),
            (nameof(attackDistance), data.attackDistance), (nameof(useDistance), data.useDistance),
            (nameof(hungerTime), data.hungerTime), (nameof(thirstTime), data.thirstTime),
        ];
        foreach (var (name, value) in positiveValues)
            if (!(value > 0))
                throw (file[name] ?? file).Error($"{name} must be above 0");
    }

    public static void CheckContent() => Check(LoadFile());

    static DataNode LoadFile() =>
        DataNode.Load(Assets.FindFile("Settings/Player", ".yaml") ?? throw new DataException("Settings/Player", 1, "the file is missing"));
}
