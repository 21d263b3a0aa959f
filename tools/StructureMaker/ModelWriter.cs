/*
 * Turns a finished model into a YAML text with its notes, pivot, legend and one grid of signs per
 * layer. Write measures the bounds of the cells, gets a sign for each distinct block text from
 * MakeLegend, and prints the grids from the lowest layer up. The model needs at least one cell,
 * because Min throws on an empty sequence.
 */
using System.Text;

namespace Tamberlyn.Tools.StructureMaker;

/// <summary>Writes a structure as floor plans with a legend, so that a person can go on with it.</summary>
static class ModelWriter
{
    /// <summary>
    /// '.' and '_' must stay out of this list, since the grids use them for an unset cell and for
    /// air.
    /// </summary>
    const string Signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+*=%$^<>()/";

    public static void Write(Model model, string folder)
    {
        var cells = model.Cells.ToArray();
        var (minX, minY, minZ) = (cells.Min(cell => cell.X), cells.Min(cell => cell.Y), cells.Min(cell => cell.Z));
        var (maxX, maxY, maxZ) = (cells.Max(cell => cell.X), cells.Max(cell => cell.Y), cells.Max(cell => cell.Z));
        var legend = MakeLegend(cells.Select(cell => cell.Block).Distinct());
        var text = new StringBuilder();
        foreach (var note in model.Notes)
            text.AppendLine(note);
        // The pivot is the model's origin counted from its lowest corner: cells from x = -3 to 3
        // give pivotX 3.
        text.AppendLine($"pivotX: {-minX}").AppendLine($"pivotY: {-minY}").AppendLine($"pivotZ: {-minZ}");
        text.AppendLine("legend:");
        foreach (var (block, sign) in legend.Where(entry => entry.Value != '_').OrderBy(entry => entry.Value))
            text.AppendLine($"  \"{sign}\": {block}");
        text.AppendLine("floors:");
        for (var y = minY; y <= maxY; y++)
        {
            text.AppendLine("- |");
            // Rows run from the highest z down, so pivotZ counts from the last row of a floor.
            for (var z = maxZ; z >= minZ; z--)
            {
                text.Append("  ");
                for (var x = minX; x <= maxX; x++)
                    text.Append(model[x, y, z] is { } block ? legend[block] : '.');
                text.AppendLine();
            }
        }
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, model.Name + ".yaml"), text.ToString().ReplaceLineEndings("\n"));
    }

    /// <summary>The first letter of the block's name, as long as it is free.</summary>
    static Dictionary<string, char> MakeLegend(IEnumerable<string> blocks)
    {
        var legend = new Dictionary<string, char> { ["air"] = '_' };
        foreach (var block in blocks.Where(block => block != "air").Order(StringComparer.Ordinal))
        {
            var (lower, upper) = (char.ToLowerInvariant(block[0]), char.ToUpperInvariant(block[0]));
            // "stair north", "stepStone south" and "stone" get S, s and A in that order. First
            // throws once every sign is taken.
            legend[block] = new[] { upper, lower }.Concat(Signs).First(sign => !legend.ContainsValue(sign));
        }
        return legend;
    }
}
