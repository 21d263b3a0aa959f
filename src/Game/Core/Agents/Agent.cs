namespace Tamberlyn.Game;

/// <summary>
/// The logic object of a creature or villager: its body, targets and timers. It exists whether or not it is simulated at the moment.
/// Times are absolute game times unless a comment calls them durations.
/// </summary>
public abstract partial class Agent : IMoveable
{
    /// <summary>The distance class, which decides how much of the agent is simulated.</summary>
    public enum SpecialUpdateMode
    {
        /// <summary>Beyond 64 blocks: neither simulated nor drawn.</summary>
        Hide,

        /// <summary>Beyond 48 blocks: no physics, except in the air.</summary>
        RenderRotationGravity,

        /// <summary>Beyond 32 blocks.</summary>
        RenderRotationMove,
        HighPrioUpdate,
    }

    /// <summary>The chunk that it stands in.</summary>
    public Chunk? chunk;
    public bool isDead;

    /// <summary>A builder has opened its panel, and it stands still meanwhile.</summary>
    public bool isBeingEdited;

    // Maintained by AgentSet.
    public bool isActive;
    public bool isAddedToHighPrioUpdate;
    public bool isHighPrioUpdate;
    public SpecialUpdateMode specialUpdateMode;
    public float separationTime;

    /// <summary>On the master: the address of the guest who spawned it (<see cref="Session.Runner.GetAddressId"/>), or 0.</summary>
    internal long source;

    /// <summary>On the master: the address of the player who killed it, to whom its drops count. Null after an accident.</summary>
    internal long? killer;

    /// <summary>The player that it reacts to.</summary>
    public PlayerEntity? nearPlayer;

    /// <summary>The player that it has set out for from afar. It attacks once it notices one.</summary>
    public PlayerEntity? prey { get => field.OrNull(); set; }

    // The targets that the other peers know of.
    public PlayerEntity? targetPlayer;
    public BotController? targetBot;
    public bool isScaryTarget;

    public float idleTime;
    public float scaredTime;
    public float attackCDTime;

    /// <summary>Set into the future by every hit, and cleared by the state that reacts to it.</summary>
    public float damagedTime;

    /// <summary>On the master: where the player was who has hit it last, or the guest who has hatched it or let it out. It attacks nobody far from there (<see cref="PlayerEntity.IsOpenTo"/>).</summary>
    internal Vector3? attackerPosition;

    /// <summary>On the master: fire, lightning or an abandoned vehicle has hurt it last. It flees, and attacks nobody who happens to be there.</summary>
    internal bool isHitByAccident;

    /// <summary>A duration: what is left of the hit reaction.</summary>
    public float damagedTimeout;

    /// <summary>It was stunned and has not struck back since. Until then, hits don't stun it again.</summary>
    public bool isSteady;

    /// <summary>The knock-backs since it became steady. Each is weaker than the one before, or quick hits would keep it out of reach forever.</summary>
    public int steadyPushes;

    /// <summary>A duration: what is left of its anger.</summary>
    public float madTime;

    /// <summary>The bottom center of its body.</summary>
    public abstract Vector3 Position { get; set; }

    /// <summary>Where it lived before anybody could lead it away; default if that isn't known yet.</summary>
    internal virtual Vector3 Home { get; set; }

    /// <summary>Somebody has led it far away from where it lives. It attacks only whoever hits it there, or a stranger could bring beasts and robbers to others.</summary>
    internal bool IsAstray => Home != default && Vector3.Distance(Home, Position) > NightHunt.GetRange(this);

    public abstract float RotationY { get; set; }

    /// <summary>Its networked object, once it has been active. Bots have another kind.</summary>
    internal virtual AgentEntity? Entity => null;

    /// <summary>Whether its networked object exists.</summary>
    public virtual bool HasEntity => Entity.Exists();

    public bool WasJustHit => damagedTime > Time.Now;

    /// <summary>Called when <see cref="specialUpdateMode"/> has been evaluated.</summary>
    public abstract void ApplyUpdateMode();
}
