namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    readonly BlockUtil.BlockWalker aimWalker = new();
    readonly List<BoxShapeStruct> aimBoxes = [];

    /// <summary>Raycasts to the first block within reach, ignoring air and liquids.</summary>
    internal HitInfo Aim(Ray ray)
    {
        aimWalker.Init(ray.Origin, ray.Direction, isExact: true);
        var hit = new HitInfo { side = FacePlayer(ray.Direction) };
        var before = Vector3Int.CellOf(ray.Origin);
        if (IsTouchable(before) && IsAheadInCell(before, ray))
        {
            hit.isHitBlock = true;
            hit.blockDestroyPos = hit.blockBuildPos = before;
            hit.absoluteBuildingPos = ray.Origin;
            return hit;
        }
        while (true)
        {
            var cell = aimWalker.MakeStep();
            if (aimWalker.minMagnitude > configData.touchDistance)
                return hit;
            if (IsTouchable(cell) && !IsUnderfoot(cell))
            {
                hit.isHitBlock = true;
                hit.blockDestroyPos = cell;
                hit.blockBuildPos = before;
                hit.absoluteBuildingPos = ray.Origin + ray.Direction * aimWalker.minMagnitude;
                hit.face = (Face.BlockSide)Math.Max(Array.IndexOf(FaceUtil.DirectionFaces, before - cell), 0);
                hit.isHitUpperSide = hit.face is Face.BlockSide.Bottom || hit.face is not Face.BlockSide.Top && hit.absoluteBuildingPos.Y > cell.Y;
                return hit;
            }
            before = cell;
        }
    }

    /// <summary>The plant that the player is standing in does not block the ray.</summary>
    bool IsUnderfoot(Vector3Int cell) => cell == Vector3Int.CellOf(Transform.Position + Vector3.UnitY / 2) && IsPlant(cell);

    static bool IsTouchable(Vector3Int cell) =>
        BlockProvider.GetIgnorePerlin(cell) is not (BlockDataBase.AirID or BlockDataBase.EmptyID or BlockDataBase.WaterID or BlockDataBase.LavaID);

    /// <summary>Whether the ray hits a collider in its starting cell. Doors and ladders can share a cell with the player.</summary>
    bool IsAheadInCell(Vector3Int cell, Ray ray)
    {
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(aimBoxes, cell, isCalcPassable: false);
        foreach (var box in aimBoxes)
        {
            var (one, other) = ((box.posCorner - ray.Origin) / ray.Direction, (box.posCorner + box.fullSize - ray.Origin) / ray.Direction);
            var (into, outOf) = (Vector3.Min(one, other), Vector3.Max(one, other));
            var end = MathF.Min(outOf.X, MathF.Min(outOf.Y, outOf.Z));
            if (end >= 0 && MathF.Max(into.X, MathF.Max(into.Y, into.Z)) <= end)
                return true;
        }
        return false;
    }

    static byte FacePlayer(Vector3 look) => MathF.Abs(look.Z) > MathF.Abs(look.X) ? look.Z < 0 ? (byte)0 : (byte)2 : look.X < 0 ? (byte)1 : (byte)3;
}
