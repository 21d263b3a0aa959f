namespace Tamberlyn.World;

public static partial class PhysicSap
{
    public sealed partial class CalcCollision
    {
        /// <summary>Appends the boxes of all cells that a stationary box overlaps.</summary>
        public static void GetBoxShapeBlockColliders(List<BoxShapeStruct> resultOut, Vector3 center, Vector3 size, bool isCalcPassable)
        {
            _CachedSource.Set(center, size);
            _CachedSource.InitPosCorner();
            GetBoxShapeBlockColliders(resultOut, _CachedSource, isAddDownCheck: false, isCalcPassable, UnknownBlock);
        }
    }
}
