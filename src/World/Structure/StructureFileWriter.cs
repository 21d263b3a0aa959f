/*
 * Prints a structure as text, floor by floor, for StructureFile.Read to load. The legend stands
 * above the floors in the file but grows while GetSymbol handles the cells, so the floors go to a
 * buffer first and the parts are joined afterwards. The size is not written, since the reader
 * takes it from the floors.
 */
using System.Text;

namespace Tamberlyn.World;

/// <summary>Writes the cells and the pivot of a structure in the format that <see cref="StructureFile"/> reads.</summary>
public static class StructureFileWriter
{
    /// <summary>
    /// Neither '.' nor '_' may be added, as the reader reserves them, nor a double quote, which
    /// would end the quoted legend key. The 73 symbols serve the first 73 entries; the next one
    /// gets U+0149, which is FirstExtraSymbol plus 73.
    /// </summary>
    const string AsciiSymbols = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+*=%$^<>()/";

    /// <summary>Letters from here on are used when the ASCII symbols run out.</summary>
    const char FirstExtraSymbol = '\u0100';

    /// <summary>
    /// Indexed by quarter turns; north stays unwritten because the reader assumes it.
    /// </summary>
    static readonly string[] facings = ["", " east", " south", " west"];

    public static void Write(string file, StructureData structure)
    {
        var legend = new OrderedDictionary<string, char>();
        var floors = new StringBuilder();
        for (var y = 0; y < structure.sizeY; y++)
        {
            floors.Append("- |\n");
            // Counts down because the reader gives the first row the highest z.
            for (var z = structure.sizeZ - 1; z >= 0; z--)
            {
                floors.Append("  ");
                for (var x = 0; x < structure.sizeX; x++)
                    floors.Append(GetSymbol(structure, structure.IndexOf(x, y, z), legend));
                floors.Append('\n');
            }
        }
        var (gridX, gridY, gridZ) = structure.gridSize;
        var text = FormattableString.Invariant($"pivotX: {structure.pivotX}\npivotY: {structure.pivotY}\npivotZ: {structure.pivotZ}\ngridSize: [{gridX}, {gridY}, {gridZ}]\n")
            + (legend.Count > 0 ? "legend:\n" : "") + string.Concat(legend.Select(static entry => $"  \"{entry.Value}\": {entry.Key}\n")) + $"floors:\n{floors}";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        SafeFile.Write(file, Encoding.UTF8.GetBytes(text));
    }

    static char GetSymbol(StructureData structure, int index, OrderedDictionary<string, char> legend)
    {
        var (id, state) = (structure.dataV2[index], structure.rotation.ElementAtOrDefault(index));
        if (id is BlockDataBase.EmptyID or BlockDataBase.AirID)
            return id == BlockDataBase.AirID ? StructureFile.Air : StructureFile.Empty;
        var block = BlockDataBase.Get(id) ?? throw new InvalidDataException($"There is no block with the id {id}");
        var entry = block.Name + facings[CellState.GetQuarterTurns(state)] + (CellState.IsUpper(state) ? " upper" : "")
            + (!CellState.IsHalf(state) ? "" : block.isCanBeHalf ? " half" : " open");
        // The entry's text is the key, so cells with the same block and words share a symbol.
        legend.TryAdd(entry, legend.Count < AsciiSymbols.Length ? AsciiSymbols[legend.Count] : (char)(FirstExtraSymbol + legend.Count));
        return legend[entry];
    }
}
