namespace Tamberlyn.Game;

/// <summary>A clickable card in a grid of worlds: a thumbnail, a title and a line of details.</summary>
sealed class WorldCard
{
    const float Border = 10;

    public static readonly Vector2 Size = new(324, 266);

    public readonly Button Button;
    public readonly Image Thumbnail;
    public readonly Text Title;
    public readonly Text Details;

    public WorldCard(Transform parent, string name, Action onClick, ButtonKind kind = ButtonKind.Normal)
    {
        Button = Ui.Button(parent, "", onClick, kind).Named(name);
        var content = Button.Content!.Fill(Border, Border, Border, Border);
        Thumbnail = Ui.Image(content, null, name: "Thumbnail");
        Thumbnail.Rect.Pin(new(0.5f, 1), default, new(304, 171));
        Title = Button.Caption();
        (Title.RichText, Title.Alignment) = (false, TextAnchor.MiddleLeft);
        Title.Rect.Pin(Vector2.Zero, new(6, 34), new(292, 38));
        Details = AddName(content);
        Details.FontSize = Theme.Current.smallSize;
        Details.Rect.Pin(Vector2.Zero, new(6, 4), new(292, 30));
    }

    /// <summary>A single line of untrusted text, cut off where it is too long.</summary>
    public static Text AddName(Transform parent)
    {
        var label = Ui.Label(parent);
        (label.RichText, label.Wrap, label.Overflow) = (false, false, TextOverflow.Ellipsis);
        return label;
    }

    public void Describe(WorldInfoSave info) =>
        Details.Localize(texts => $"{WorldForm.GetModeNames(texts).ElementAtOrDefault(info.mode)}, {WorldForm.GetBiomeNames(texts).ElementAtOrDefault(info.biome)}");
}
