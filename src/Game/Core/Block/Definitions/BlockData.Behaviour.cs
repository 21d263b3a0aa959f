namespace Tamberlyn.Game;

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

    /// <summary>Placing or breaking it adds or clears a sound source at its place.</summary>
    public bool isDynamicAudioSource;

    /// <summary>Blast radius in blocks.</summary>
    public float explosionRadius;

    /// <summary>Seconds from trigger to blast.</summary>
    public float fuseTime;

    /// <summary>Blocks with up to so many hit points are destroyed by the blast.</summary>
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
