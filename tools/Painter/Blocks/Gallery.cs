namespace Tamberlyn.Painter;

/// <summary>The painted faces of blocks, by the file name they will get: the block's name and, where faces differ, the side.</summary>
public sealed class Gallery
{
    readonly SortedDictionary<string, Picture> pictures = new(StringComparer.Ordinal);
    readonly SortedSet<string> blocks = new(StringComparer.Ordinal);

    public IReadOnlyDictionary<string, Picture> Pictures => pictures;

    public IReadOnlySet<string> Blocks => blocks;

    public void One(string block, Picture face)
    {
        blocks.Add(block);
        pictures.Add(block, face);
    }

    public void Three(string block, Picture top, Picture side, Picture bottom)
    {
        blocks.Add(block);
        pictures.Add(block + "_top", top);
        pictures.Add(block + "_side", side);
        pictures.Add(block + "_bottom", bottom);
    }

    /// <summary>Six faces that differ only in the front.</summary>
    public void Six(string block, Picture body, Picture front)
    {
        blocks.Add(block);
        foreach (var side in new[] { "left", "right", "bottom", "top", "back" }) pictures.Add($"{block}_{side}", body);
        pictures.Add(block + "_front", front);
    }

    /// <summary>One step of a face that moves.</summary>
    public void Frame(string block, int frame, Picture face) => pictures.Add($"{block}_{frame}", face);

    /// <summary>The picture that a block shows on a side: its own one, or the one that several sides share.</summary>
    public Picture Face(string block, string side) =>
        pictures.GetValueOrDefault($"{block}_{side}") ?? pictures.GetValueOrDefault(block + "_side") ?? pictures[block];
}
