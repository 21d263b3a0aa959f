namespace Tamberlyn.World;

/// <summary>A coarse pair table that only marks custom-model blocks, whose sides are always drawn.</summary>
public static partial class FaceUtil
{
    static byte[] sideDrawConditions = [];
}
