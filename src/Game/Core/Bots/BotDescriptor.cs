namespace Tamberlyn.Game;

/// <summary>Only bots that are not <see cref="Agressive"/> greet players.</summary>
public enum BotBehaviour { Agressive, Neutral, Builder }

/// <summary>A kind of bot. Times are in seconds, and squared distances in blocks.</summary>
public sealed class BotDescriptor
{
    public int baseHealth = 20;
    public float attackDistanceSqr = 4;
    public float attackDelay = 2;
    public float respawnTime = 5;

    /// <summary>Within this, the travel target counts as reached.</summary>
    public float destinationThresholdSqr = 4;

    /// <summary>A path to a more distant target is planned in stages.</summary>
    public float maxPathDistanceSqr = 10000;

    /// <summary>Half extents of the body.</summary>
    public Vector3 entitySize = new(0.3002f, 0.5002f, 0.3002f);
    public BotBehaviour behaviour;

    /// <summary>Min and max of <see cref="AggressionTime"/>.</summary>
    public Vector2 maxAggresssionTime;
    public int greetCheckNFrames = 5;
    public float greetingCD = 10;
    public SkinRandomDescriptor? skinDescriptor;

    /// <summary>A random duration for one fight.</summary>
    public float AggressionTime => float.Lerp(maxAggresssionTime.X, maxAggresssionTime.Y, Random.Shared.NextSingle());
}
