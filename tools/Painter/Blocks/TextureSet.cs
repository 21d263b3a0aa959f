namespace Tamberlyn.Painter;

/// <summary>The painted faces of blocks, by the file name they will get: the block's name and, where faces differ, the side.</summary>
public sealed class TextureSet
{
    readonly SortedDictionary<string, Bitmap> images = new(StringComparer.Ordinal);
    readonly SortedSet<string> blocks = new(StringComparer.Ordinal);

    public IReadOnlyDictionary<string, Bitmap> Textures => images;

    public IReadOnlySet<string> Blocks => blocks;

    public void One(string block, Bitmap face)
    {
        blocks.Add(block);
        images.Add(block, face);
    }

    public void Three(string block, Bitmap top, Bitmap side, Bitmap bottom)
    {
        blocks.Add(block);
        images.Add(block + "_top", top);
        images.Add(block + "_side", side);
        images.Add(block + "_bottom", bottom);
    }

    /// <summary>Six faces that differ only in the front.</summary>
    public void Six(string block, Bitmap body, Bitmap front)
    {
        blocks.Add(block);
        foreach (var side in new[] { "left", "right", "bottom", "top", "back" }) images.Add($"{block}_{side}", body);
        images.Add(block + "_front", front);
    }

    /// <summary>One step of a face that moves.</summary>
    public void Frame(string block, int frame, Bitmap face) => images.Add($"{block}_{frame}", face);

    /// <summary>The image that a block shows on a side: its own one, or the one that several sides share.</summary>
    public Bitmap Face(string block, string side) =>
        images.GetValueOrDefault($"{block}_{side}") ?? images.GetValueOrDefault(block + "_side") ?? images[block];
}
