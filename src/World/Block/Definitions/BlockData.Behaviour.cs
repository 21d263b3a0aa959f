namespace Tamberlyn.World;

public sealed partial class BlockData
{
    // One clip of a list is picked at random.
    public AudioClip[] place = [];
    public AudioClip[] impact = [];
    public AudioClip[] destroy = [];
    public AudioClip[] step = [];
    public AudioClip[] use = [];
    public AudioClip[] explosion = [];
    public AudioClip[] activation = [];

    /// <summary>Placing or breaking the block adds or removes an audio source at its position.</summary>
    public bool isDynamicAudioSource;

    /// <summary>Blast radius in blocks.</summary>
    public float explosionRadius;

    /// <summary>Game minutes from trigger to blast.</summary>
    public float fuseTime;

    /// <summary>The blast destroys blocks whose durability is at most this value.</summary>
    public float blockDurabilityThreshold;
    public float characterDamage;
    public float characterKickForce;

    /// <summary>Part of the mechanism network.</summary>
    public bool isMechanism;

    /// <summary>Using it signals the mechanism network.</summary>
    public bool isTrigger;
    public SpikeTrapData? spikeTrapData;
    public ArrowTrapData? arrowTrapData;
}
