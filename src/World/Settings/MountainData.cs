namespace Tamberlyn.World;

/// <summary>The heights at which a biome turns rocky and snowy, and the blocks used there.</summary>
public sealed class MountainData : EngineObject
{
    public BlockData? snowBlock;
    public BlockData? mountainBlock;

    /// <summary>Level layers of rock that replace the mountain block, one block high each and repeating upwards; none if the mountain is of one rock.</summary>
    public BlockData[] strata = [];

    // At the level every column is rocky or snowy; within the fluctuation below it only some are.
    public int rockLevel;
    public int rockLevelFluctation;
    public int snowLevel;
    public int snowLevelFluctation;
    public int noTreesLevel;
    public int noPlantsLevel;
}
