using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>The images of blocks in bags and menus: little cubes, little models, and plants as they are.</summary>
public sealed class Icons(BlockTextureSet blockTextures)
{
    const int Size = 64;

    readonly ModelView view = new(Size);

    /// <summary>All icons by block; blocks that can be halved have a second one.</summary>
    public IEnumerable<(string Name, Bitmap Bitmap)> All()
    {
        foreach (var block in blockTextures.Faces.Blocks)
        {
            yield return (block, blockTextures.Faces.Face(block, "front")[0, 0].A == 0 ? blockTextures.Faces.Face(block, "front").Enlarged(2) : Cube(block, 32));
            if (IsHalved(block)) yield return (block + "_half", Cube(block, 16));
        }

        foreach (var block in ModelNames())
            yield return (block, view.Draw(MostTelling(block).Faces, name => blockTextures.Decor.Textures[name]));
    }

    /// <summary>A fence is known by its rails, a wire by its arms: what joins its neighbours is shown joined.</summary>
    static BoxModel MostTelling(string block)
    {
        var path = "Models/Blocks/" + block;
        var joins = block.Contains("ence", StringComparison.Ordinal) || block.EndsWith("Pipe", StringComparison.Ordinal) || block == "wire";
        return BoxModel.Load(joins ? path + ":TwoOpposite" : path)!;
    }

    public static IEnumerable<string> ModelNames() =>
        Directory.GetFiles(Path.Combine(Assets.Root, "Models", "Blocks"), "*.yaml").Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal);

    static bool IsHalved(string block) =>
        block.StartsWith("plank", StringComparison.Ordinal) || block.StartsWith("brick", StringComparison.Ordinal) || block.EndsWith("BrickBlock", StringComparison.Ordinal)
        || block is "stone" or "sandstone" or "limestone" or "granite" or "diorite" or "andesite";

    Bitmap Cube(string block, int height)
    {
        var sides = string.Join(", ", new[] { "left", "right", "bottom", "top", "back", "front" }.Select(side => $"{side}: {side}"));
        var text = $"boxes: [{{from: [0, 0, 0], to: [32, {height}, 32], {sides}}}]";
        return view.Draw(BoxModel.Read(DataNode.Parse(new StringReader(text), block)).Faces, side => blockTextures.Faces.Face(block, side));
    }
}
