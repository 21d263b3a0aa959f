/*
 * Sets or shifts a box, updating its block position, center and corner together.
 */
namespace Tamberlyn.World;

public sealed partial class BoxShape
{
    /// <summary>
    /// The caller must pass values that agree with each other, as they are not checked here.
    /// </summary>
    public void Set(Vector3Int blockPos, Vector3 posCenter, Vector3 posCorner, Vector3 size)
    {
        this.blockPos = blockPos;
        this.posCenter = posCenter;
        this.posCorner = posCorner;
        FullSize = size;
    }

    public void Move(Vector3Int move)
    {
        blockPos += move;
        posCenter += move;
        posCorner += move;
    }
}
