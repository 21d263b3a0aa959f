/*
 * Computes the faces a chunk should show by looking at one cell and one side at a time, as a
 * yardstick for faster meshers. Run visits the 4096 cells; AddPlant handles plants, and AddFace
 * decides through Pair and IsSeen whether a face shows, then has Light compute its four corners.
 * Add turns the result into a text key in Faces. Describe is public so that a comparison can build
 * the same keys from another mesher's quads. Cells are read through world coordinates, so lookups
 * may leave the chunk.
 */
namespace Tamberlyn.World.Tests.Meshing;

/// <summary>
/// The rules of the greedy mesher cell by cell, without rows of bits, copied neighbourhoods or joined faces: slow, and easy to check by eye.
/// </summary>
sealed class ReferenceMesher(Chunk chunk, bool isArray)
{
    /// <summary>
    /// IsReady is false when blocks or light are missing; if only the light is missing, Block and
    /// State still hold real values.
    /// </summary>
    readonly record struct Cell(int Block, int State, int Sun, int Glow, bool IsReady);

    /// <summary>One entry for each cell that a quad covers: side, block and state, position, and the brightness of the four corners.</summary>
    public SortedDictionary<string, int> Faces { get; } = new(StringComparer.Ordinal);

    public SortedDictionary<string, int> Run()
    {
        for (var x = 0; x < 16; x++)
            for (var y = 0; y < 16; y++)
                for (var z = 0; z < 16; z++)
                {
                    AddPlant(x, y, z);
                    for (var side = 0; side < 6; side++)
                        AddFace(new Vector3Int(x, y, z), side);
                }
        return Faces;
    }

    public static string Describe(int side, int block, int state, Vector3 cell, float[] light) =>
        $"{(Face.BlockSide)side} of {block}/{state} at {cell.X},{cell.Y},{cell.Z}: {string.Join(" ", light.Select(value => value.ToString("0.000")))}";

    /// <summary>
    /// A plant counts as one Front and one Right entry, both with the light of its own cell and no
    /// corner shading.
    /// </summary>
    void AddPlant(int x, int y, int z)
    {
        var cell = Read(new Vector3Int(x, y, z));
        if (BlockDataBase.blockShapes[cell.Block] is not (BlockShape.Plant or BlockShape.SeaPlant))
            return;
        var corner = (cell.Sun, cell.Glow, 0);
        Add((int)Face.BlockSide.Front, cell.Block, cell.State, new Vector3Int(x, y, z), [corner, corner, corner, corner]);
        Add((int)Face.BlockSide.Right, cell.Block, cell.State, new Vector3Int(x, y, z), [corner, corner, corner, corner]);
    }

    void AddFace(Vector3Int visited, int side)
    {
        // Even sides belong to the visited cell and look at the one before it; odd sides belong to
        // the one before and look at the visited cell. At x = 0, side 1 is thus the right face of
        // the neighbour's cell at -1, while the plane between 15 and 16 is left to the next chunk.
        var before = visited - Axis(side);
        var (at, frontAt) = side % 2 == 0 ? (visited, before) : (before, visited);
        // At the edge of the world nothing lies before coordinate 0, so that plane has no faces.
        if (Coordinate(visited, side) == 0 && (side / 2) switch { 0 => chunk.isEdgeLeft, 1 => chunk.isEdgeDown, _ => chunk.isEdgeBack })
            return;
        var (own, front) = (Read(at), Read(frontAt));
        var (block, other) = (own.Block, front.Block);
        var mask = Pair(block, other);
        // Bits 64 and 128 ask for the own or the other block to be treated as block 2; the mask is
        // then worked out anew for the replaced pair, while the states stay as they were.
        if (mask >= 64)
        {
            block = (mask & 64) != 0 ? 2 : block;
            other = (mask & 128) != 0 ? 2 : other;
            mask = Pair(block, other);
        }
        if (mask == 0 || block == 0 || !IsSeen(side, mask, IsHalf(block, own.State), (own.State & 4) != 0, IsHalf(other, front.State), (front.State & 4) != 0))
            return;
        // Custom and fire shapes get no cube faces, and water shows none towards a cell that holds
        // a submerged model.
        if (BlockDataBase.blockShapes[block] is BlockShape.Custom or BlockShape.Fire
            || BlockDataBase.blockShapes[block] == BlockShape.Water && SubmergedModels.Contains(chunk.position + frontAt))
            return;
        Add(side, block, own.State, visited, Light(side, frontAt, own, IsHalf(block, own.State)));
    }

    /// <summary>
    /// Works on whether the two cells are half blocks and which half they fill. Bit 32 hides a face
    /// behind a full front block, except on top, where the bit is dropped and the other rules
    /// decide.
    /// </summary>
    static bool IsSeen(int side, int mask, bool half, bool upper, bool frontHalf, bool frontUpper)
    {
        if ((mask & 32) != 0)
        {
            if (side == 3)
                mask &= ~32;
            else if (!frontHalf)
                return false;
        }
        if (mask is 1 or 3 or 5 || !half && !frontHalf && (mask & 1) != 0)
            return true;
        if (!half && !frontHalf)
            return false;
        // At least one of the two is a half block here. A lower half shows its top even under a
        // full block, because a gap remains, and an upper half hides it unless the block above is
        // an upper half too. Upright faces between two halves show only if the halves differ in
        // height.
        return side switch
        {
            3 => !upper || frontHalf && (frontUpper || !half),
            2 => upper || frontHalf && (!frontUpper || !half),
            _ => half && frontHalf ? upper != frontUpper : frontHalf,
        };
    }

    (int Sun, int Glow, int Shade)[] Light(int side, Vector3Int front, Cell own, bool isHalf)
    {
        // The nine cells of the layer in front of the face are numbered row * 3 + column, with 4
        // straight ahead.
        var (up, across) = (side / 2) switch { 0 => (Vector3Int.Up, Vector3Int.Forward), 1 => (Vector3Int.Forward, Vector3Int.Right), _ => (Vector3Int.Up, Vector3Int.Right) };
        var layer = new (int Sun, int Glow, int Blocked)[9];
        for (var id = 0; id < 9; id++)
            layer[id] = Look(side, id / 3, front + up * (id / 3 - 1) + across * (id % 3 - 1), own.State);
        var isUpper = (own.State & 4) != 0;
        // An upright half face ends in the middle of the cell, so the row beyond that end is
        // replaced by the middle row: row 0 for an upper half, row 2 for a lower one.
        if (isHalf && side / 2 != 1)
            Array.Copy(layer, 3, layer, isUpper ? 0 : 6, 3);
        else if (isHalf && isUpper == (side == 2))
            Array.Fill(layer, (Math.Max(layer[4].Sun, own.Sun), Math.Max(layer[4].Glow, own.Glow), 0));
        // Corner 8 is mixed from the edge cells 7 and 5, corner 0 from 1 and 3; the order follows
        // the vertex order of the side.
        int[] corners = side switch { 0 or 4 => [0, 6, 8, 2], 1 or 5 => [2, 8, 6, 0], 2 => [0, 2, 8, 6], _ => [6, 8, 2, 0] };
        return [.. corners.Select(corner => Mix(layer[4], layer[corner / 6 * 6 + 1], layer[corner % 3 + 3], layer[corner]))];
    }

    (int, int, int) Mix((int Sun, int Glow, int Blocked) front, (int Sun, int Glow, int Blocked) edge0, (int Sun, int Glow, int Blocked) edge1, (int Sun, int Glow, int Blocked) corner)
    {
        // Two blocked edges count as full shade whatever the diagonal holds. Blocked cells carry
        // no light, so dividing by 4 - shade averages the open ones: 15, 10 and 14 with one
        // blocked give 13.
        var shade = edge0.Blocked + edge1.Blocked == 2 ? 3 : Math.Min(edge0.Blocked + edge1.Blocked + corner.Blocked + front.Blocked, 3);
        if (isArray && shade == 3)
            return (front.Sun, front.Glow, 3);
        // The cap matters when both edges are blocked but the diagonal is open: 12 + 10 over 1
        // would be 22 and becomes 15.
        return (Math.Min((front.Sun + edge0.Sun + edge1.Sun + corner.Sun) / (4 - shade), 15), Math.Min((front.Glow + edge0.Glow + edge1.Glow + corner.Glow) / (4 - shade), 15), shade);
    }

    (int, int, int) Look(int side, int row, Vector3Int at, int state)
    {
        var cell = Read(at);
        if (!cell.IsReady)
        {
            // Without light data, the terrain height decides between full sun and blocked.
            // Clamping keeps the lookup in the chunk's own columns, so x = -1 uses column 0.
            var column = LightGeneration.GetColumnIndex(chunk.position.X + Math.Clamp(at.X, 0, 15), chunk.position.Z + Math.Clamp(at.Z, 0, 15));
            return chunk.position.Y + at.Y > PerlinNoise.noiseBuffer![column] ? (15, 0, 0) : (0, 0, 1);
        }
        var upper = (cell.State & 4) != 0;
        var isBlocked = LightGeneration.LightBlockers[cell.Block] switch
        {
            0 => false,
            2 when IsHalf(cell.Block, cell.State) => side switch
            {
                3 => (state & 8) != 0 ? upper != ((state & 4) != 0) : !upper,
                2 => (state & 8) != 0 ? upper != ((state & 4) != 0) : upper,
                _ => row == 0 && upper || row == 2 && !upper,
            },
            _ => true,
        };
        return isBlocked ? (0, 0, 1) : (cell.Sun, cell.Glow, 0);
    }

    void Add(int side, int block, int state, Vector3Int visited, (int Sun, int Glow, int Shade)[] corners)
    {
        // Water keeps its state only on upright faces outside array mode; elsewhere it must not
        // tell two faces apart.
        if (BlockDataBase.blockShapes[block] == BlockShape.Water && (isArray || side / 2 == 1))
            state = 0;
        var light = corners.SelectMany(corner => new[] { LightGeneration.GetLightValue(corner.Sun, corner.Shade), LightGeneration.GetLightValue(corner.Glow, corner.Shade) });
        // The key holds the visited cell, which for odd sides is the cell in front and not the
        // owner. Adding the same key twice leaves one entry.
        Faces[Describe(side, block, state, visited, [.. light])] = 1;
    }

    Cell Read(Vector3Int local)
    {
        var at = chunk.position + local;
        if (ChunkProvider.SafeGet(at.X, at.Y, at.Z) is not { isFilledBlockData: true } holder)
            return new Cell(0, 0, 0, 0, false);
        // The mask also wraps negative coordinates, so -1 becomes 15.
        var (x, y, z) = (at.X & 15, at.Y & 15, at.Z & 15);
        return new Cell(holder.GetBlock(x, y, z), holder.GetRotationWXYZ(x, y, z), holder.GetSunLight(x, y, z), holder.GetBlockLight(x, y, z), holder.isFilledLightData);
    }

    static int Pair(int block, int other) => FaceUtil.GetDrawFaceBitmask(BlockDataBase.Get(block)!, BlockDataBase.Get(other)!);

    /// <summary>
    /// Bit 8 means a half block only for blocks that can be halved.
    /// </summary>
    static bool IsHalf(int block, int state) => (state & 8) != 0 && BlockDataBase.canBeHalfBlocks[block];

    static Vector3Int Axis(int side) => (side / 2) switch { 0 => Vector3Int.Right, 1 => Vector3Int.Up, _ => Vector3Int.Forward };

    static int Coordinate(Vector3Int cell, int side) => (side / 2) switch { 0 => cell.X, 1 => cell.Y, _ => cell.Z };
}
