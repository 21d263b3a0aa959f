/*
 * Cuts a river segment by stepping along its line from start to end and lowering one cross-section
 * of columns at each step. The section lies across the axis on which the segment is longer:
 * CarveAndSmooth digs the bed with CarveBed and slopes the banks, then SmoothRiverEnd tapers the
 * bed beyond the last point. CarveRiver comes here when useNewSmoothing is off. Heights are read
 * from and written to the shared height map, so each section sees what earlier ones have cut.
 */
namespace Tamberlyn.World;

/// <summary>Carves river beds as cross-sections along the x or z axis.</summary>
public sealed partial class GenericRiverCarver
{
    public void CarveRiverSegment(PerlinWorms2D.WormSegment segment)
    {
        var (start, end) = (segment.start, segment.end);
        var delta = end - start;
        // A segment without length has no direction, and its progress would be divided by zero.
        if (delta == Vector3Int.Zero)
            return;
        var total = MathF.Sqrt(delta.LengthSquared);
        // An exact diagonal counts as running along z.
        var isAlongX = Math.Abs(delta.Z) < Math.Abs(delta.X);
        foreach (var point in CaveUtility.Bresenham3D(start, end))
        {
            var offset = point - start;
            var progress = MathF.Sqrt(offset.Z * offset.Z + (offset.X * offset.X + offset.Y * offset.Y)) / total;
            var value = segment.startSegmentData + (segment.endSegmentData - segment.startSegmentData) * Math.Min(progress, 1);
            if (isAlongX)
                CarveAndSmoothSegmentX(point.ToV3Int(), value);
            else
                CarveAndSmoothSegmentZ(point.ToV3Int(), value);
        }
        var direction = isAlongX ? new Vector3Int(delta.X < 0 ? -1 : 1, 0, 0) : new Vector3Int(0, 0, delta.Z < 0 ? -1 : 1);
        SmoothRiverEnd(end, direction, Round((segment.endSegmentData + 1) * _riverData.smoothingRadiusMod));
    }

    public void CarveAndSmoothSegmentX(Vector3Int point, float value) => CarveAndSmooth(point, value, isAlongX: true);

    public void CarveAndSmoothSegmentZ(Vector3Int point, float value) => CarveAndSmooth(point, value, isAlongX: false);

    /// <summary>Blends the end of the river bed into the terrain.</summary>
    public void SmoothRiverEnd(Vector3Int start, Vector3Int direction, int steps)
    {
        // The taper begins one block past the end and narrows while its floor rises by one each
        // step. With 5 steps the half widths are 2, 1, 1, 0, 0 and the offsets from the water
        // level -2, -1, 0, 1, 2.
        var point = start + direction;
        var offset = -2;
        for (var step = steps; step > 0; step--)
        {
            if (Math.Abs(direction.Z) < Math.Abs(direction.X))
                SmoothRiverEndX(point, (step - 1) / 2, offset);
            else
                SmoothRiverEndZ(point, (step - 1) / 2, offset);
            offset++;
            point += direction;
        }
    }

    public void SmoothRiverEndX(Vector3Int point, int halfWidth, int heightOffset) => SmoothEnd(point, halfWidth, heightOffset, isAlongX: true);

    public void SmoothRiverEndZ(Vector3Int point, int halfWidth, int heightOffset) => SmoothEnd(point, halfWidth, heightOffset, isAlongX: false);

    void CarveAndSmooth(Vector3Int point, float value, bool isAlongX)
    {
        if (value < 1)
            return;
        // Both are half widths, counted from the middle column.
        var bed = Round(_riverData.dataWidthScaling * value * 0.5f);
        var bank = Round(_riverData.smoothingRadiusMod * bed);
        for (var i = -bank; i <= bank; i++)
        {
            var column = isAlongX ? point with { Z = point.Z + i } : point with { X = point.X + i };
            if (ChunkUtil.IsOutsideWorld(column))
                continue;
            var height = PerlinNoise.GetHeightMap(column.X, column.Z);
            var distance = Math.Abs(i);
            if (distance <= bed)
                CarveBed(column, height, value, bed == 0 ? 0 : (float)distance / bed);
            else if (_waterLevel < height)
            {
                // Rises from the water level beside the bed to the untouched height at the outer
                // edge. With water 60, height 70, bed 4 and bank 8, distance 6 gives the fraction
                // 0.5 and the height 65. The divisor can't be zero, since a distance above bed and
                // up to bank means that bank is larger.
                var fraction = 1 - (float)(distance - bed) / (bank - bed);
                SetHeight(column, _waterLevel - Round(Math.Clamp(fraction, 0, 1) * (height - _waterLevel) + (_waterLevel - height)));
            }
        }
    }

    void CarveBed(Vector3Int column, int height, float value, float fromMiddle)
    {
        if (_riverData.dataDepthScaling * value < 1)
        {
            SetHeight(column, _waterLevel);
            return;
        }
        // The square root gives a rounded bed: at a scaled depth of 5 the middle is 5 deep, three
        // quarters of the way out 3, and the edge 1.
        var depth = Round((_riverData.dataDepthScaling * value - 1) * Math.Min(MathF.Sqrt(1 - fromMiddle), 1) + 1);
        if (height > _waterLevel - depth)
            SetHeight(column, _waterLevel - depth);
    }

    void SmoothEnd(Vector3Int point, int halfWidth, int heightOffset, bool isAlongX)
    {
        var radius = Round(_riverData.smoothingRadiusMod * halfWidth);
        // A radius of 0 skips the loop, and with it the division by radius. The last column on the
        // positive side is left out, where the blend would return the old height anyway.
        for (var i = -radius; i < radius; i++)
        {
            var column = isAlongX ? point with { Z = point.Z + i } : point with { X = point.X + i };
            if (ChunkUtil.IsOutsideWorld(column) || PerlinNoise.GetHeightMap(column.X, column.Z) is var height && height <= _waterLevel)
                continue;
            var floor = _waterLevel + heightOffset;
            // The middle gets the floor and the edge keeps its height: with floor 58, height 70
            // and radius 4, two columns out gives 64.
            SetHeight(column, Round(Math.Clamp((float)Math.Abs(i) / radius, 0, 1) * (height - floor) + floor));
        }
    }

    static void SetHeight(Vector3Int column, int height) => PerlinNoise.OverrideHeightMap(column.X, column.Z, (byte)height);

    /// <summary>
    /// Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
    /// </summary>
    static int Round(float value) => (int)MathF.Round(value);
}
