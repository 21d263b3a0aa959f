namespace Tamberlyn.World;

/// <summary>What the clouds turn into during a weather. 1 is normal for each value.</summary>
public sealed record CloudsData
{
    public float cloudsSizeMult = 1;
    public float cloudsSpeedMult = 1;
    public float cloudsLightLevel = 1;
}
