namespace Tamberlyn.Game;

/// <summary>The card that leads to the new-world page.</summary>
static class WorldNewEntry
{
    public static void Build(Transform parent, WorldMenu menu)
    {
        var card = new WorldCard(parent, "CreateWorld", menu.ShowNewWorldMenu, ButtonKind.Primary);
        card.Picture.Sprite = WorldMenu.GetImageByBiome(0);
        card.Picture.Color = new Color(0.75f, 0.75f, 0.75f);
        Ui.Icon(card.Picture.Transform, Theme.Current.Sprite("plus"), 96);
        card.Title.Localize(static texts => texts.createNewWorld);
        card.Details.Localize(static texts => texts.createNewWorldHint);
    }
}
