/*
 * Finds the block that a ray points at and describes it in a HitInfo. RaycastBlocks tests the
 * starting cell by its colliders, then steps aimWalker from cell to cell until it meets a
 * targetable block or passes touchDistance. The walker and the box list are reused between calls,
 * so Init must come before the first step and calls must not overlap.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    readonly BlockUtil.BlockWalker aimWalker = new();
    readonly List<BoxShapeStruct> aimBoxes = [];

    /// <summary>Raycasts to the first block within reach, ignoring air and liquids.</summary>
    internal HitInfo RaycastBlocks(Ray ray)
    {
        aimWalker.Init(ray.Origin, ray.Direction, isExact: true);
        var hit = new HitInfo { side = GetRotationFacingPlayer(ray.Direction) };
        var previousCell = Vector3Int.CellOf(ray.Origin);
        if (IsTargetable(previousCell) && RayHitsColliderInCell(previousCell, ray))
        {
            hit.isHitBlock = true;
            // No cell comes before this one, so both positions are the same and face keeps its
            // default.
            hit.blockDestroyPos = hit.blockBuildPos = previousCell;
            hit.absoluteBuildingPos = ray.Origin;
            return hit;
        }
        while (true)
        {
            var cell = aimWalker.MakeStep();
            if (aimWalker.minMagnitude > configData.touchDistance)
                return hit;
            if (IsTargetable(cell) && !IsPlantAtFeet(cell))
            {
                hit.isHitBlock = true;
                hit.blockDestroyPos = cell;
                hit.blockBuildPos = previousCell;
                hit.absoluteBuildingPos = ray.Origin + ray.Direction * aimWalker.minMagnitude;
                // The step back to the previous cell tells the face. IndexOf gives -1 for a step
                // that is not in the table, which Max turns into 0.
                hit.face = (Face.BlockSide)Math.Max(Array.IndexOf(FaceUtil.DirectionFaces, previousCell - cell), 0);
                // On a side face the hit is compared with the middle of the cell: for Y 10, a hit
                // at 10.3 is upper and one at 9.8 is not.
                hit.isHitUpperSide = hit.face is Face.BlockSide.Bottom || hit.face is not Face.BlockSide.Top && hit.absoluteBuildingPos.Y > cell.Y;
                return hit;
            }
            previousCell = cell;
        }
    }

    /// <summary>The plant that the player is standing in does not block the ray.</summary>
    bool IsPlantAtFeet(Vector3Int cell) => cell == Vector3Int.CellOf(Transform.Position + Vector3.UnitY / 2) && IsPlant(cell);

    static bool IsTargetable(Vector3Int cell) =>
        BlockProvider.GetIgnorePerlin(cell) is not (BlockDataBase.AirID or BlockDataBase.EmptyID or BlockDataBase.WaterID or BlockDataBase.LavaID);

    /// <summary>Whether the ray hits a collider in its starting cell. Doors and ladders can share a cell with the player.</summary>
    bool RayHitsColliderInCell(Vector3Int cell, Ray ray)
    {
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(aimBoxes, cell, isCalcPassable: false);
        foreach (var box in aimBoxes)
        {
            var (one, other) = ((box.posCorner - ray.Origin) / ray.Direction, (box.posCorner + box.fullSize - ray.Origin) / ray.Direction);
            var (entry, exit) = (Vector3.Min(one, other), Vector3.Max(one, other));
            var end = MathF.Min(exit.X, MathF.Min(exit.Y, exit.Z));
            // The ray is inside the box from the latest entry to the earliest exit: entries 0.2,
            // -1, -2 and exits 0.5, 0.4, 3 give 0.2 to 0.4, a hit. A negative end means that the
            // box lies behind the origin.
            if (end >= 0 && MathF.Max(entry.X, MathF.Max(entry.Y, entry.Z)) <= end)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Looking towards -Z, -X, +Z and +X gives 0, 1, 2 and 3. The larger of X and Z decides, and X
    /// does if they are equal.
    /// </summary>
    static byte GetRotationFacingPlayer(Vector3 lookDirection) => MathF.Abs(lookDirection.Z) > MathF.Abs(lookDirection.X) ? lookDirection.Z < 0 ? (byte)0 : (byte)2 : lookDirection.X < 0 ? (byte)1 : (byte)3;
}
