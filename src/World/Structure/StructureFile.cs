/*
 * Fills a given structure from its data file. Read copies the plain fields first, because both
 * ways of making cells build on them: FillBox takes its size from them, and the floor plans keep a
 * pivot given there. The plans are checked for even rows, then their largest extents become the
 * size and each character is looked up in the legend. Legend entries and the block of a filled box
 * go through the same ReadCell, so both accept the same words.
 */
namespace Tamberlyn.World;

/// <summary>
/// Reads structure files: floor plans from the bottom up with one character per cell (x to the right, z upwards), and a legend that
/// maps characters to blocks. A dot leaves the world unchanged; an underscore carves air. A solid box gives its size and a block to fill it with instead.
/// </summary>
public static class StructureFile
{
    internal const char Empty = '.', Air = '_';

    public static StructureData Read(string file, StructureData structure)
    {
        var node = DataNode.Load(file);
        DataReader.Fill(structure, node, "legend", "floors", "fill");
        structure.useLegacyIDs = false;
        if (node["fill"] is { } fill)
            return FillBox(structure, fill);
        var legend = ReadLegend(node);
        var floors = node["floors"]?.Items.ToArray() is { Length: > 0 } found ? found : throw node.Error("a structure needs floors");
        var plans = Array.ConvertAll(floors, static floor => floor.Text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
        // Only the rows within one floor have to match. Floors may differ in size; the widest row
        // and the highest row count among them give the box.
        if (Array.FindIndex(plans, static plan => plan.Length == 0 || Array.Exists(plan, row => row.Length != plan[0].Length)) is >= 0 and var uneven)
            throw floors[uneven].Error("the rows of a floor must be equally long");
        (structure.sizeX, structure.sizeY, structure.sizeZ) = (plans.Max(static plan => plan.Max(static row => row.Length)), plans.Length, plans.Max(static plan => plan.Length));
        // The middle is used only if the file gives neither coordinate: with pivotX alone, pivotZ
        // stays as it is.
        if (node["pivotX"] is null && node["pivotZ"] is null)
            (structure.pivotX, structure.pivotZ) = (structure.sizeX / 2, structure.sizeZ / 2);
        structure.dataV2 = new ushort[structure.sizeX * structure.sizeY * structure.sizeZ];
        // The loops below never visit cells beyond the edge of a smaller floor, so these must
        // start as empty; a 0 left there would carve.
        Array.Fill(structure.dataV2, (ushort)BlockDataBase.EmptyID);
        var states = new byte[structure.dataV2.Length];
        for (var y = 0; y < plans.Length; y++)
            for (var row = 0; row < plans[y].Length; row++)
                for (var x = 0; x < plans[y][row].Length; x++)
                {
                    var symbol = plans[y][row][x];
                    if (!legend.TryGetValue(symbol, out var cell))
                        throw floors[y].Error($"the legend has no '{symbol}'");
                    // The first row of text has the highest z: in a floor of three rows, row 0
                    // goes to z 2 and row 2 to z 0. Smaller floors therefore share the corner at x
                    // 0 and z 0.
                    var index = structure.IndexOf(x, y, plans[y].Length - 1 - row);
                    (structure.dataV2[index], states[index]) = cell;
                }
        // An empty array stands for all zeros, which is how GetState reads it.
        structure.rotation = Array.Exists(states, static state => state != 0) ? states : [];
        return structure;
    }

    static StructureData FillBox(StructureData structure, DataNode block)
    {
        // The upper bound also keeps the cell count within an int: 256 cubed is 16,777,216.
        if (structure is not { sizeX: > 0 and <= 256, sizeY: > 0 and <= 256, sizeZ: > 0 and <= 256 })
            throw block.Error("a filled box needs sizeX, sizeY and sizeZ between 1 and 256");
        structure.dataV2 = new ushort[structure.sizeX * structure.sizeY * structure.sizeZ];
        Array.Fill(structure.dataV2, ReadCell(block).Block);
        return structure;
    }

    static Dictionary<char, (ushort Block, byte State)> ReadLegend(DataNode node)
    {
        // The two reserved characters go in first, so TryAdd below rejects a legend that redefines
        // them, just as it rejects a repeated symbol.
        var legend = new Dictionary<char, (ushort, byte)> { [Empty] = (BlockDataBase.EmptyID, 0), [Air] = (BlockDataBase.AirID, 0) };
        foreach (var (symbol, entry) in node["legend"]?.Entries ?? [])
        {
            if (symbol.Length != 1 || !legend.TryAdd(symbol[0], ReadCell(entry)))
                throw entry.Error($"'{symbol}' can't stand for a block: it takes one character of its own");
        }
        return legend;
    }

    /// <summary>A block's name, then words for the state of its cell: "stair east upper".</summary>
    internal static (ushort Block, byte State) ReadCell(DataNode entry)
    {
        var words = entry.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var state = 0;
        // Words are merged with a bitwise or, so their order doesn't matter, and north, which adds
        // nothing, is the facing when none is named.
        foreach (var word in words.AsSpan(1))
            state |= word switch
            {
                "north" => 0,
                "east" => 1,
                "south" => 2,
                "west" => 3,
                "upper" => CellState.Upper,
                "half" => CellState.Half,
                "open" => CellState.Open,
                "source" => CellState.LiquidSource,
                "lit" => CellState.LevelMask,
                _ => throw entry.Error($"'{word}' is not a state: there are north (+z), east (+x), south, west, upper, half, open, source and lit"),
            };
        var block = WorldHost.FindBlock(words[0]) ?? throw entry.Error($"there is no block named '{words[0]}'");
        // A source block's liquid level equals its spread distance.
        if (block.type == BlockType.Liquid)
            state = CellState.WithLevel(CellState.LiquidSource, block.liquidSpread);
        return ((ushort)block.id, (byte)state);
    }
}
