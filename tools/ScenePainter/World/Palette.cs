/*
 * Turns block names into small numbers and the looks behind them. The first request for a name
 * splits it into a picture and an optional form, finds the pictures for top, side and bottom, and
 * stores the finished look; later requests return the same number. Pictures are cached by file
 * path, so blocks and faces that use the same file share one texture.
 */
using System.Numerics;

namespace Tamberlyn.Tools.ScenePainter.World;

/// <summary>The blocks that a scene is built from, by the names of their pictures. A picture comes from the first folder that has it.</summary>
sealed class Palette(params string[] folders)
{
    readonly Dictionary<string, Texture> textures = [];
    readonly Dictionary<string, byte> numbers = [];
    /// <summary>
    /// Entry 0 is reserved for the empty cell, so the first block gets number 1.
    /// </summary>
    readonly List<Look> looks = [null!];

    public Look this[byte number] => looks[number];

    /// <summary>The number of a block: "stone", or with a form, "plankOak slab". The same name is the same number.</summary>
    public byte Number(string name)
    {
        if (numbers.TryGetValue(name, out byte known)) return known;
        looks.Add(Make(name));
        // A byte leaves room for 255 blocks; one more throws an OverflowException instead of
        // wrapping round to 0, the empty cell.
        return numbers[name] = checked((byte)(looks.Count - 1));
    }

    Look Make(string name)
    {
        string[] words = name.Split(' ');
        string picture = words[0];
        var side = Picture(picture, "_side");
        var cube = new Look(Picture(picture, "_top"), side, Picture(picture, "_bottom"))
        {
            Glow = picture switch { "lava" => 14, "fire" => 14, _ when picture.StartsWith("blockGlow") || picture.StartsWith("Galacxy") => 15, _ => 0 },
            Clear = picture.StartsWith("leaf") || picture.StartsWith("glass"),
        };
        // Water and plants return before the second word is read, so a form after their names has
        // no effect.
        if (picture == "water") return cube with { Form = Form.Liquid, Clear = true };
        if (IsPlant(picture)) return cube with { Form = Form.Cross, Clear = true };
        // Blocks made of boxes let sky light through, whatever their picture. A lamp gives 14;
        // other forms keep the glow of their picture.
        return words.Length == 1 ? cube : cube with { Form = Form.Boxes, Clear = true, Boxes = BoxesOf(words[1]), Glow = words[1] == "lamp" ? (byte)14 : cube.Glow };
    }

    static bool IsPlant(string picture) =>
        picture == "reeds" || picture == "fire" || new[] { "bush", "herb", "flower", "mushroom", "coral", "seaweed" }.Any(picture.StartsWith);

    /// <summary>
    /// Sizes are in sixteenths of a cell. Stairs are a lower slab plus a raised half on the side
    /// they are named for: east is towards larger x, north towards larger z.
    /// </summary>
    static (Vector3, Vector3)[] BoxesOf(string form) => form switch
    {
        "slab" => [Box(0, 0, 0, 16, 8, 16)],
        "post" => [Box(6, 0, 6, 10, 16, 10)],
        "fenceX" => [Box(6, 0, 6, 10, 16, 10), Box(0, 5, 7, 16, 8, 9), Box(0, 11, 7, 16, 14, 9)],
        "fenceZ" => [Box(6, 0, 6, 10, 16, 10), Box(7, 5, 0, 9, 8, 16), Box(7, 11, 0, 9, 14, 16)],
        "torch" => [Box(7, 0, 7, 9, 9, 9)],
        "lamp" => [Box(6.4f, 9, 6.4f, 9.6f, 13, 9.6f)],
        "stairsEast" => [Box(0, 0, 0, 16, 8, 16), Box(8, 8, 0, 16, 16, 16)],
        "stairsWest" => [Box(0, 0, 0, 16, 8, 16), Box(0, 8, 0, 8, 16, 16)],
        "stairsNorth" => [Box(0, 0, 0, 16, 8, 16), Box(0, 8, 8, 16, 16, 16)],
        "stairsSouth" => [Box(0, 0, 0, 16, 8, 16), Box(0, 8, 0, 16, 16, 8)],
        "carpet" => [Box(0, 0, 0, 16, 1, 16)],
        "small" => [Box(3, 0, 3, 13, 10, 13)],
        "cactus" => [Box(1, 0, 1, 15, 16, 15)],
        _ => throw new ArgumentException($"No form \"{form}\"", nameof(form)),
    };

    /// <summary>
    /// For a slab, (0, 0, 0) to (16, 8, 16) becomes (0, 0, 0) to (1, 0.5, 1).
    /// </summary>
    static (Vector3, Vector3) Box(float x0, float y0, float z0, float x1, float y1, float z1) => (new Vector3(x0, y0, z0) / 16, new Vector3(x1, y1, z1) / 16);

    Texture Picture(string name, string face)
    {
        string file = Candidates().FirstOrDefault(File.Exists) ?? throw new FileNotFoundException($"There is no picture {name} in {string.Join(", ", folders)}");
        if (!textures.TryGetValue(file, out var texture)) textures[file] = texture = Texture.Load(file);
        return texture;

        // Folder order outranks face order: a plain picture in the first folder wins over a "_top"
        // picture in the second. Within one folder the picture for the face comes first.
        IEnumerable<string> Candidates() => folders.SelectMany(folder => new[] { Path.Combine(folder, name + face + ".png"), Path.Combine(folder, name + ".png") });
    }
}
