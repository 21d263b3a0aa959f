/*
 * Builds a WorldCard whose click opens the new-world page; it has no world behind it, so the image
 * of biome 0, darkened to 75%, serves as the background of a plus icon.
 */
namespace Tamberlyn.Game;

/// <summary>The card that leads to the new-world page.</summary>
static class WorldNewEntry
{
    public static void Build(Transform parent, WorldMenu menu)
    {
        var card = new WorldCard(parent, "CreateWorld", menu.ShowNewWorldMenu, ButtonKind.Primary);
        card.Thumbnail.Sprite = WorldMenu.GetImageByBiome(0);
        card.Thumbnail.Color = new Color(0.75f, 0.75f, 0.75f);
        Ui.Icon(card.Thumbnail.Transform, Theme.Current.Sprite("plus"), 96);
        card.Title.Localize(static texts => texts.createNewWorld);
        card.Details.Localize(static texts => texts.createNewWorldHint);
    }
}
