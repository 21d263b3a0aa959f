using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>The block colliders in an area around a vehicle, collected once and then queried for several poses.</summary>
sealed class VehicleObstacles
{
    readonly List<BoxShapeStruct> boxes = [];

    /// <summary>Returns false if a chunk of the area has not been generated.</summary>
    /// <param name="area">In world space.</param>
    /// <param name="current">
    /// Where the vehicle is. Blocks that have been built into it are left out, so that it can drive out of them, and so are leaves, which carry vehicles
    /// but don't stop them: under a low tree, the box hits them long before the visible roof does.
    /// </param>
    public bool TryCollect(Bounds area, VehicleBox? current = null)
    {
        boxes.Clear();
        var (min, max) = (Vector3Int.CellOf(area.Min), Vector3Int.CellOf(area.Max));
        for (var corner = 0; corner < 8; corner++)
            if (!IsGenerated((corner & 1) == 0 ? min.X : max.X, (corner & 2) == 0 ? min.Y : max.Y, (corner & 4) == 0 ? min.Z : max.Z))
                return false;
        for (var x = min.X; x <= max.X; x++)
            for (var z = min.Z; z <= max.Z; z++)
                for (var y = min.Y; y <= max.Y; y++)
                    if (!BlockUtil.IsOutsideWorld(x, y, z))
                        PhysicSap.CalcCollision.GetBoxShape(boxes, x, y, z, isCalcPassable: false, (byte)BlockDataBase.AirID);
        if (current is { } vehicle)
            for (var i = boxes.Count - 1; i >= 0; i--)
                if (vehicle.Overlaps(boxes[i]) || GetTop(boxes[i]) > vehicle.Bottom + VehicleBox.Skin && BlockDataBase.IsLeaf(BlockProvider.Get(boxes[i].blockPos)))
                    boxes.RemoveAt(i);
        return true;
    }

    /// <summary>The top of the highest collider that the box overlaps; null if it is free.</summary>
    public float? FindHighestHit(in VehicleBox vehicle)
    {
        float? highest = null;
        foreach (ref readonly var box in CollectionsMarshal.AsSpan(boxes))
            if (vehicle.Overlaps(box))
                highest = Math.Max(highest ?? float.MinValue, GetTop(box));
        return highest;
    }

    /// <summary>The highest surface below the box; negative infinity if the area has none.</summary>
    public float FindGround(in VehicleBox vehicle)
    {
        var ground = float.NegativeInfinity;
        foreach (ref readonly var box in CollectionsMarshal.AsSpan(boxes))
            if (GetTop(box) is var top && top > ground && top <= vehicle.Bottom + VehicleBox.Skin && vehicle.OverlapsFootprint(box))
                ground = top;
        return ground;
    }

    static float GetTop(in BoxShapeStruct box) => box.posCorner.Y + box.fullSize.Y;

    static bool IsGenerated(int x, int y, int z) => ChunkProvider.SafeGet(x, y, z) is not { isWasOnceCompleted: false };
}
