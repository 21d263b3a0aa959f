namespace Tamberlyn.World;

/// <summary>The tornadoes of a weather. Ranges are (min, max), both included.</summary>
public sealed class TornadoData : EngineObject
{
    public Vector2Int amount;

    /// <summary>Accepted in data files but unused: tornadoes last until the weather clears.</summary>
    public Vector2Int duration;

    /// <summary>Seconds between two turns.</summary>
    public Vector2 redirectionInterval;

    /// <summary>Blocks per second.</summary>
    public Vector2 speed;

    /// <summary>A tornado turns away from a larger height difference.</summary>
    public int maxStepUp;

    /// <summary>The scale of the model, and the half width of the funnel in blocks.</summary>
    public Vector2 size;

    public bool canClimbMountains;

    /// <summary>Dealt to each block in the funnel every <see cref="damageCooldown"/> seconds.</summary>
    public Vector2 damage;

    public float damageCooldown;

    /// <summary>Upward velocity given to creatures and villagers.</summary>
    public float throwStrenght;

    /// <summary>The distance at which the sound has faded to silence.</summary>
    public float soundDistance;

    public AudioClip? tornadoSound;
}
