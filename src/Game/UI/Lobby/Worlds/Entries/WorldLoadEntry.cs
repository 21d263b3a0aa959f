namespace Tamberlyn.Game;

/// <summary>The card of a saved world, with a button that deletes it.</summary>
static class WorldLoadEntry
{
    public static void Build(Transform parent, int number, WorldInfoSave info, WorldMenu menu)
    {
        var card = new WorldCard(parent, $"SavedWorld{number}", () => menu.ShowLoadingPreviewMenu(info));
        // Only the title is made up: the record's name still identifies the files.
        card.Title.Value = string.IsNullOrWhiteSpace(info.name) ? $"Default{Random.Shared.Next(10000, 100000)}" : info.name;
        card.Describe(info);
        card.Thumbnail.SceneObject.Add<WorldThumbnail>().Show(info);
        Ui.IconButton(card.Thumbnail.Transform, "trash", () => menu.ShowDeleteDialog(info)).Named($"Delete{number}").Rect.Pin(Vector2.One, new(-4), new(60));
    }
}
