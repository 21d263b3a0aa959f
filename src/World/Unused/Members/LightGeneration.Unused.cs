/*
 * Tests whether light passes a block, counting blocks that emit light as passable.
 */
namespace Tamberlyn.World;

public static partial class LightGeneration
{
    /// <summary>
    /// The var pattern matches null too, so an id without a block still reaches IsLightPassOrHalf.
    /// </summary>
    public static bool IsLightPassOrHalfOrSelfLit(int id, int state) =>
        BlockDataBase.Get(id) is var block && (block is { light: not 0 } || IsLightPassOrHalf(block, state));
}
