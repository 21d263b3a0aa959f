namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    readonly BlockUtil.BlockWalker aimWalker = new();

    /// <summary>Follows the ray to the first block that can be touched. Air and liquids can't.</summary>
    internal HitInfo Aim(Ray ray)
    {
        aimWalker.Init(ray.Origin, ray.Direction);
        var hit = new HitInfo { side = FacePlayer(ray.Direction) };
        var before = Vector3Int.CellOf(ray.Origin);
        while (true)
        {
            var cell = aimWalker.MakeStep();
            if (aimWalker.minMagnitude > configData.touchDistance)
                return hit;
            if (BlockProvider.GetIgnorePerlin(cell) is not (BlockDataBase.AirID or BlockDataBase.EmptyID or BlockDataBase.WaterID or BlockDataBase.LavaID) && !IsUnderfoot(cell))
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

    /// <summary>Who stands in the grass looks past it.</summary>
    bool IsUnderfoot(Vector3Int cell) => cell == Vector3Int.CellOf(Transform.Position + Vector3.UnitY / 2) && IsPlant(cell);

    static byte FacePlayer(Vector3 look) => MathF.Abs(look.Z) > MathF.Abs(look.X) ? look.Z < 0 ? (byte)0 : (byte)2 : look.X < 0 ? (byte)1 : (byte)3;
}
