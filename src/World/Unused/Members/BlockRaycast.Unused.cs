/*
 * Offers ray queries over the cells of the world. They leave the stepping to March or MarchPoint
 * and differ in the options they pass and in the parts of the result they hand out.
 */
namespace Tamberlyn.World;

public static partial class BlockRaycast
{
    /// <summary>Skips the start cell.</summary>
    public static bool AccurateRaycast(Vector3 start, Ray ray, out Vector3Int cell, int maxSteps, bool isBuilding, out Face.BlockSide blockSideBuild, out int whichPlane)
    {
        // Only the direction of the ray is used; its origin is replaced by start. The out values
        // are filled in even if nothing is hit.
        var result = March(new Ray(start, ray.Direction), maxSteps, testsStartCell: false, isCatchSeaPlant: false);
        (cell, blockSideBuild, whichPlane) = (result.GetCell(isBuilding), result.Side, result.Plane);
        return result.IsHit;
    }

    /// <summary>Skips the start cell. The edge of the world counts as a hit.</summary>
    public static bool AccurateRaycast(Vector3 head, Vector3 direction, out Vector3Int cell, out Vector3 hitPoint, int maxSteps, bool isBuilding, out int whichPlane)
    {
        var result = March(new Ray(head, direction), maxSteps, testsStartCell: false, isCatchSeaPlant: false);
        (cell, hitPoint, whichPlane) = (isBuilding ? result.PreviousCell : result.Cell, result.Point, result.Plane);
        // As the edge also gives true, the return value alone does not prove that the ray hit a
        // block.
        return result.IsHit || result.IsEdge;
    }

    /// <summary>Like <see cref="Raycast"/>, but passes through water.</summary>
    public static bool RaycastNoLiquid(Ray ray, out Vector3Int cell, float maxDistance, bool isBuilding) => MarchPoint(ray, out cell, maxDistance, isBuilding, passesWater: true);
}
