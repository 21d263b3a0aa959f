namespace Tamberlyn.Game;

/// <summary>
/// What players can do, from the file "Settings/Player". Speeds are blocks per second, gravities blocks per second squared;
/// the controller turns those of its player into steps of a tick.
/// </summary>
public sealed class PlayerConfigData
{
    public int maxHealth;
    public int baseDamage;
    public float walkSpeed;
    public float flySpeed;
    public float swimSpeed;

    /// <summary>On ladders.</summary>
    public float stairSpeed;
    public float stairGravity = -4.9f;
    public float stairMinY = -4.9f;
    public float stairMaxY = 9.8f;

    /// <summary>Crouching divides the speed by this.</summary>
    public float crouchSpeedRation;

    /// <summary>Sprinting multiplies the speed by this.</summary>
    public float accelerationSpeedRation;

    /// <summary>A jump leads up by four fifths of this.</summary>
    public float jumpHeight;
    public float gravity;
    public float swimGravity = -4.9f;

    /// <summary>The speed of rising and sinking in water.</summary>
    public float swimMaxY = 2;

    /// <summary>How far the hands reach, in blocks.</summary>
    public float touchDistance;
    public float attackDistance = 3;

    /// <summary>How far around a player who is stuck a new place is looked for, in chunks.</summary>
    public int spawnChunkRadius = 4;
    public float defaultKickForce = 1;

    /// <summary>The blocks at hand at first.</summary>
    public BlockData[] quickbar = [];

    /// <summary>Seconds until the player is a little hungrier, in an easy world.</summary>
    public float hungerTime;
    public float thirstTime;

    /// <summary>A record of its own for each player: power-ups and commands change it.</summary>
    public static PlayerConfigData Load()
    {
        var file = Assets.FindFile("Settings/Player", ".yaml") ?? throw new FileNotFoundException("What players can do is missing: Settings/Player.yaml");
        return DataReader.Read<PlayerConfigData>(DataNode.Load(file));
    }
}
