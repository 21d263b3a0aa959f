/*
 * Hollows out the room around a cave node, working in offsets from the node: rows run from -depth
 * at the floor up to a dome that drops towards the rim. Carve sends cells under the dome to
 * TryCarvePillar and then CarveInterior, and cells in the thin layer around them to DecorateShell.
 * One generator, restarted from the seed on every Carve, feeds them all, so an added or moved draw
 * changes the rest of the room. Chunk.Carve runs the tunnels first, and IsOpen and the stone check
 * react to what they left.
 */
namespace Tamberlyn.World;

/// <summary>A round room with a domed ceiling, stalactites, stalagmites, and decorations on its floor, walls and ceiling.</summary>
public sealed partial class TruncatedRoundCaveCarver(int radius, int height, int depth, int caveseed) : ICaveCarver
{
    readonly CaveData data = CaveCells.Data;
    readonly int seed = caveseed;

    public int Radius => radius;

    /// <summary>How far the floor lies below the node.</summary>
    public int Depth => depth;

    public void Carve(Vector3Int origin, Chunk chunk)
    {
        if (origin == CaveCells.None)
            return;
        var random = new SeededRandom(seed);
        var stalactiteCount = random.Next(data.stalactiteCountMin, data.stalactiteCountMax);
        var stalagmiteCount = random.Next(data.stalagmiteCountMin, data.stalagmiteCountMax);
        // Pillars are drawn before the cell loops, so their layout depends only on the seed and
        // settings, not on how the room is clipped.
        var stalactites = GenerateStalagnats(random, stalactiteCount, data.stalactiteMaxHeight, data.stalactiteMinHeight);
        var stalagmites = GenerateStalagnats(random, stalagmiteCount, data.stalagmiteMaxHeight, data.stalagmiteMinHeight);
        // Cells outside the chunk consume no random numbers, so the loops can skip them.
        var (firstX, lastX) = (Math.Max(-radius - 1, -origin.X), Math.Min(radius + 1, 15 - origin.X));
        var (firstZ, lastZ) = (Math.Max(-radius - 1, -origin.Z), Math.Min(radius + 1, 15 - origin.Z));
        var (firstY, lastY) = (Math.Max(-depth - 1, -origin.Y), Math.Min(height + 1, 15 - origin.Y));
        for (var x = firstX; x <= lastX; x++)
            for (var z = firstZ; z <= lastZ; z++)
            {
                var distanceSquared = x * x + z * z;
                if (distanceSquared >= (radius + 1) * (radius + 1))
                    continue;
                var distance = MathF.Sqrt(distanceSquared);
                // The dome height as a fraction, 1 at the centre. With radius 4 and height 7, a
                // column at distance 3 gets sqrt(1 / 4) = 0.5, so rows below 3.5 are hollow. -1
                // marks a column outside the room, which has only shell cells.
                var vault = distanceSquared < radius * radius ? MathF.Sqrt((radius - distance) / radius) : -1;
                // The same curve for a room one cell wider and higher; cells between the two
                // curves are the rock that gets decorated.
                var shell = MathF.Sqrt((radius + 1 - distance) / (radius + 1)) * (height + 1);
                var surface = PerlinNoise.GetHeightMap(chunk.position.X + origin.X + x, chunk.position.Z + origin.Z + z) - data.offsetSurface;
                // Rows go upwards, so a look at the cell above finds what earlier carvers left,
                // while the cell below has already been handled by this loop.
                for (var row = firstY; row <= lastY; row++)
                {
                    var cell = origin + new Vector3Int(x, row, z);
                    var worldY = chunk.position.Y + cell.Y;
                    if (vault >= 0 && row < vault * height && row >= -depth)
                    {
                        // At or above the surface limit the pillar test is skipped and the cell is
                        // carved as plain interior.
                        if (worldY >= surface || !TryCarvePillar(chunk, origin, cell, new Vector3Int(x, row, z), stalactites, stalagmites))
                            CarveInterior(chunk, cell, row, (int)MathF.Round(vault * height + 0.5f) - 1, random);
                    }
                    else if (row < shell)
                        DecorateShell(chunk, cell, row, (int)MathF.Round(shell - 1), random);
                }
            }
    }

    /// <summary>Random pillars: X and Z are the offset from the node, Y is the length.</summary>
    List<Vector3Int> GenerateStalagnats(SeededRandom random, int count, int maxHeight, int minHeight)
    {
        // A negative capacity would throw; a count of zero or less simply gives no pillars.
        var pillars = new List<Vector3Int>(Math.Max(count, 0));
        for (; count > 0; count--)
        {
            var x = random.Next(-radius / 2, radius / 2);
            var z = random.Next(-radius / 2, radius / 2);
            pillars.Add(new Vector3Int(x, random.Next(minHeight, maxHeight), z));
        }
        return pillars;
    }

    /// <summary>Returns true if the cell is part of a pillar, even if the pillar has no support and is not written.</summary>
    bool TryCarvePillar(Chunk chunk, Vector3Int origin, Vector3Int cell, Vector3Int offset, List<Vector3Int> stalactites, List<Vector3Int> stalagmites)
    {
        if (IsStalactite(stalactites, offset))
        {
            // Rock above means support: the cell above is still uncarved by this room, so it is
            // open only if something else opened it.
            if (!IsOpen(chunk, cell + Vector3Int.Up, cell))
                WritePillar(chunk, cell);
            return true;
        }
        if (!IsStalagmite(stalagmites, offset))
            return false;
        // Every row tests the same cell under the room's floor, so a missing base removes the
        // whole pillar and not only its lowest cell. A base outside the chunk also leaves it
        // unwritten.
        var below = cell with { Y = origin.Y - depth - 1 };
        if (below.Y is >= 0 and < 16 && !IsOpen(chunk, below, cell))
            WritePillar(chunk, cell);
        return true;
    }

    bool IsStalactite(List<Vector3Int> pillars, Vector3Int offset)
    {
        // Length is measured down from the full height, not from the dome above the column. At
        // height 7 a length of 3 covers rows 4 and up, so nothing shows where the dome is only 3.5
        // high.
        foreach (var pillar in pillars)
            if (pillar.X == offset.X && pillar.Z == offset.Z && offset.Y >= height - pillar.Y)
                return true;
        return false;
    }

    bool IsStalagmite(List<Vector3Int> pillars, Vector3Int offset)
    {
        // With depth 2, a length of 3 covers rows -2 to 1.
        foreach (var pillar in pillars)
            if (pillar.X == offset.X && pillar.Z == offset.Z && offset.Y <= pillar.Y - depth)
                return true;
        return false;
    }

    void CarveInterior(Chunk chunk, Vector3Int cell, int row, int ceiling, SeededRandom random)
    {
        var isInLava = chunk.position.Y + cell.Y <= data.lavaLevel;
        if (row == ceiling)
        {
            // Returning without a write keeps this cell as a partition below a space that is
            // already open.
            if (IsOpen(chunk, cell + Vector3Int.Up, cell))
                return;
            if (TryDecorate(chunk, cell, data.spawnOnCeiling, isInLava, random))
                return;
        }
        // Floor cells at chunk height 0 or 1 skip this block and are simply carved. A ceiling cell
        // that got no decoration can still get one here if it is also the floor.
        if (row == -depth && cell.Y - 1 is >= 1 and <= 14)
        {
            if (IsOpen(chunk, cell + Vector3Int.Down, cell))
                return;
            if (TryDecorate(chunk, cell, data.spawnOnFloor, isInLava, random))
                return;
        }
        CaveCells.Write(chunk, cell, CaveCells.GenerateEnvironment(chunk.position.Y + cell.Y));
    }

    bool TryDecorate(Chunk chunk, Vector3Int cell, CaveData.CaveExtraBlock[] blocks, bool isInLava, SeededRandom random)
    {
        // An empty list returns before the roll and so uses no random number.
        if (blocks.Length == 0 || data.generalDensity < random.Next(0, 100))
            return false;
        CaveCells.Write(chunk, cell, CaveCells.GenerateExtraBlock(blocks, [], isInLava, random));
        return true;
    }

    /// <summary>Places ores and crystals in the rock around the room.</summary>
    void DecorateShell(Chunk chunk, Vector3Int cell, int row, int top, SeededRandom random)
    {
        // The floor list applies only to the row under the room; sides and ceiling share the wall
        // list, as does a floor row that is also the top row.
        var blocks = row != top && row == -depth - 1 ? data.spawnInFloor : data.spawnInWalls;
        // Only plain stone is replaced, so cells opened by tunnels or holding another block keep
        // their content.
        if (blocks.Length == 0 || data.generalDensity < random.Next(0, 100) || chunk.blocks![CaveCells.IndexOf(cell)] != BlockDataBase.Instance.stone.id)
            return;
        CaveCells.Write(chunk, cell, CaveCells.GenerateExtraBlock(blocks, [], chunk.position.Y + cell.Y <= data.lavaLevel, random));
    }

    /// <summary>
    /// The checked cast throws for an id above 255 instead of storing a different block.
    /// </summary>
    void WritePillar(Chunk chunk, Vector3Int cell) => chunk.blocks![CaveCells.IndexOf(cell)] = checked((byte)data.pillarMaterial!.id);

    /// <summary>
    /// Whether the neighbor already contains the air or lava that would fill this cell. Cells outside the chunk count as rock, so that
    /// the result does not depend on the order in which chunks are carved.
    /// </summary>
    static bool IsOpen(Chunk chunk, Vector3Int neighbor, Vector3Int cell) =>
        CaveCells.IsInside(neighbor) && chunk.blocks![CaveCells.IndexOf(neighbor)] == CaveCells.GenerateEnvironment(chunk.position.Y + cell.Y);
}
