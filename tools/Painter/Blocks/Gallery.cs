namespace Tamberlyn.Painter;

/// <summary>All pictures painted so far, by the file name they will get.</summary>
public sealed class Gallery
{
    readonly SortedDictionary<string, Picture> pictures = new(StringComparer.Ordinal);

    public IReadOnlyDictionary<string, Picture> Pictures => pictures;

    public void One(string block, Picture face) => pictures.Add(block, face);

    public void Three(string block, Picture top, Picture side, Picture bottom)
    {
        pictures.Add(block + "_top", top);
        pictures.Add(block + "_side", side);
        pictures.Add(block + "_bottom", bottom);
    }

    /// <summary>The picture that a block shows on a side: its own one, or the one that all sides share.</summary>
    public Picture? Face(string block, string side) =>
        pictures.GetValueOrDefault($"{block}_{side}")
        ?? pictures.GetValueOrDefault(side is "top" or "bottom" ? block : block + "_side")
        ?? pictures.GetValueOrDefault(block);
}
