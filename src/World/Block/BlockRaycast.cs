using System.Runtime.InteropServices;

namespace Tamberlyn.World;

/// <summary>
/// Raycasts against the block grid. Directions have unit length. With <c>isBuilding</c>, the returned cell is the last one before the hit,
/// where a new block would go. Main thread only.
/// </summary>
public static partial class BlockRaycast
{
    /// <summary>The point march stops refining below this step, in blocks.</summary>
    const float _PRECISION = 0.01f;
    const float PointMarchStep = 0.25f;

    /// <summary>The state that is read outside the world and in chunks without block data.</summary>
    const int MissingState = 255;

    static readonly List<BoxShapeStruct> _Colliders = [];
    static readonly BlockUtil.BlockWalker walker = new();

    /// <summary>The result of a cell march. Without a hit, both cells are the last one that was passed.</summary>
    /// <param name="Side">The side through which the ray entered <paramref name="Cell"/>.</param>
    /// <param name="Plane">The axis of the surface that was hit: 0, 1 or 2 for x, y or z.</param>
    /// <param name="IsEdge">The ray ended at the edge of the world or of the generated chunks.</param>
    public readonly record struct Result(bool IsHit, bool IsEdge, Vector3Int Cell, Vector3Int PreviousCell, Face.BlockSide Side, int Plane, Vector3 Point)
    {
        public Vector3Int GetCell(bool isBuilding) => isBuilding || IsEdge && !IsHit ? PreviousCell : Cell;
    }

    /// <summary>Also tests the start cell. Passes through water.</summary>
    public static bool AccurateRaycast(Vector3 start, Ray ray, out Vector3Int cell, int maxSteps, bool isBuilding, out Face.BlockSide blockSideBuild, out int whichPlane, bool isCatchSeaPlant)
    {
        var result = March(new Ray(start, ray.Direction), maxSteps, testsStartCell: true, isCatchSeaPlant);
        (cell, blockSideBuild, whichPlane) = (result.GetCell(isBuilding), result.Side, result.Plane);
        return result.IsHit;
    }

    /// <summary>With <paramref name="isBuild"/>, the cell holds water when the ray passes through water to the ground.</summary>
    public static bool RaycastIncludeWater(Vector3 start, Ray ray, out Vector3Int cell, int steps, bool isBuild, out Face.BlockSide blockSideBuild, out int whichPlane, bool isCatchSeaPlant) =>
        AccurateRaycast(start, ray, out cell, steps, isBuild, out blockSideBuild, out whichPlane, isCatchSeaPlant);

    /// <summary>Visits up to <paramref name="maxSteps"/> cells along the ray. Blocks that are not cubes are hit only on their collision boxes.</summary>
    /// <param name="isCatchSeaPlant">Also stops at sea plants and other blocks without a collider, except liquids.</param>
    /// <param name="ignoredCell">A cell that never stops the ray.</param>
    /// <param name="isCatchLiquid">Also stops at the surface of water and lava.</param>
    /// <param name="passesPlants">Plants on land, which otherwise fill their whole cells, don't stop the ray.</param>
    public static Result March(Ray ray, int maxSteps, bool testsStartCell, bool isCatchSeaPlant, Vector3Int? ignoredCell = null, bool isCatchLiquid = false, bool passesPlants = false)
    {
        walker.Init(ray.Origin, ray.Direction, isExact: true);
        var cell = Vector3Int.CellOf(ray.Origin);
        var (side, point) = (Face.BlockSide.Top, ray.Origin);
        for (var step = 0; step < maxSteps; step++)
        {
            var previous = cell;
            if (step > 0 || !testsStartCell)
            {
                walker.MakeStep();
                // Not the walker's own cell, which is truncated and so repeats cell 0 on the way out of the world.
                cell = Vector3Int.CellOf(walker.pos);
                side = GetEntrySide(cell - previous);
                point = ray.Origin + ray.Direction * walker.minMagnitude;
            }
            var plane = (int)side / 2;
            var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
            if (id == BlockDataBase.EmptyID && state == MissingState)
                return new(IsHit: false, IsEdge: true, cell, previous, side, plane, point);
            var isPassed = cell == ignoredCell || passesPlants && BlockDataBase.Get(id) is { shape: BlockShape.Plant };
            if (!isPassed && (isCatchLiquid && BlockDataBase.Get(id) is { type: BlockType.Liquid } || StopsRay(ray, cell, id, state, isCatchSeaPlant, ref point, ref plane)))
                return new(IsHit: true, IsEdge: false, cell, previous, side, plane, point);
        }
        return new(IsHit: false, IsEdge: false, cell, cell, side, 0, ray.Origin);
    }

    /// <summary>A cheap probe that stops at anything but air, ignoring block shapes. The cell is zero on a miss.</summary>
    public static bool Raycast(Ray ray, out Vector3Int cell, float maxDistance, bool isBuilding) => MarchPoint(ray, out cell, maxDistance, isBuilding, passesWater: false);

    /// <summary>Intersects a ray with a box. An origin inside the box is a hit at the origin.</summary>
    public static bool IsVectorHit(BoxShapeStruct box, Vector3 origin, Vector3 direction, out Vector3 hitPoint, out int whichPlane)
    {
        var (min, max) = (box.posCorner, box.posCorner + box.fullSize);
        var planes = Vector3.Clamp(origin, min, max);
        (hitPoint, whichPlane) = (origin, 0);
        if (planes == origin)
            return true;
        var distance = float.MinValue;
        for (var axis = 0; axis < 3; axis++)
        {
            var candidate = planes[axis] != origin[axis] && direction[axis] != 0 ? (planes[axis] - origin[axis]) / direction[axis] : -1;
            if (candidate > distance)
                (distance, whichPlane) = (candidate, axis);
        }
        if (distance < 0)
            return false;
        hitPoint = origin + direction * distance;
        hitPoint[whichPlane] = planes[whichPlane];
        return Vector3.Clamp(hitPoint, min, max) == hitPoint;
    }

    /// <summary>The boxes on which the player's aim hits the block. The list is reused by the next call.</summary>
    internal static List<BoxShapeStruct> GetAimBoxes(Vector3Int cell)
    {
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(_Colliders, cell, isCalcPassable: true);
        // Fences and gates collide half a block above what is visible of them.
        foreach (ref var box in CollectionsMarshal.AsSpan(_Colliders))
            box.fullSize.Y = Math.Min(box.fullSize.Y, cell.Y + 0.5f - box.posCorner.Y);
        // Wires, bonfires and fire have no collider, but the player must be able to use and break them.
        if (BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { collider: BlockCollider.None, type: not (BlockType.Liquid or BlockType.Gaseous) })
            _Colliders.Add(GetVisibleBounds(cell));
        return _Colliders;
    }

    static Face.BlockSide GetEntrySide(Vector3Int step) =>
        step.X != 0 ? step.X > 0 ? Face.BlockSide.Left : Face.BlockSide.Right
        : step.Z != 0 ? step.Z > 0 ? Face.BlockSide.Back : Face.BlockSide.Front
        : step.Y > 0 ? Face.BlockSide.Bottom : Face.BlockSide.Top;

    static bool StopsRay(Ray ray, Vector3Int cell, int id, int state, bool isCatchSeaPlant, ref Vector3 point, ref int plane)
    {
        if (BlockUtil.IsAir(id) || id == BlockDataBase.WaterID || BlockDataBase.Get(id) is not { } block)
            return false;
        if (block.shape == BlockShape.Plant || block.shape == BlockShape.SeaPlant && isCatchSeaPlant)
            return true;
        if (block.shape != BlockShape.Custom && block.collider == BlockCollider.Block && !(block.isCanBeHalf && CellState.IsHalf(state)))
            return true;
        if (block.collider == BlockCollider.None && !isCatchSeaPlant)
            return false;
        foreach (var box in GetAimBoxes(cell))
            if (IsVectorHit(box, ray.Origin, ray.Direction, out var boxPoint, out var boxPlane))
            {
                (point, plane) = (boxPoint, boxPlane);
                return true;
            }
        return false;
    }

    static BoxShapeStruct GetVisibleBounds(Vector3Int cell)
    {
        var (model, quarterTurns) = BlockModelWriter.FindModel(cell);
        var bounds = (model?.Mesh ?? PrimitiveMeshes.Cube).Bounds;
        var extents = Vector3.Abs(ChunkCustomMesh.RotateQuarterTurns(bounds.Extents, quarterTurns));
        return new BoxShapeStruct { posCorner = cell + ChunkCustomMesh.RotateQuarterTurns(bounds.Center, quarterTurns) - extents, fullSize = extents * 2 };
    }

    /// <summary>Advances in fixed steps, and halves the step at each contact.</summary>
    static bool MarchPoint(Ray ray, out Vector3Int cell, float maxDistance, bool isBuilding, bool passesWater)
    {
        for (float travelled = 0, step = PointMarchStep; travelled < maxDistance;)
        {
            var point = ray.Origin + ray.Direction * (travelled + step);
            var (x, y, z) = Vector3Int.Round(point);
            var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(x, y, z);
            if (id == BlockDataBase.EmptyID && state == MissingState)
                break;
            if (BlockUtil.IsAir(id) || passesWater && id == BlockDataBase.WaterID)
                travelled += step;
            else if ((step /= 2) < _PRECISION)
            {
                cell = Vector3Int.Round(isBuilding ? point - ray.Direction * (2 * _PRECISION) : point);
                return true;
            }
        }
        cell = default;
        return false;
    }
}
