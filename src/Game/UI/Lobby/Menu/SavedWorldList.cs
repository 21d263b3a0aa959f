/*
 * Opens a modal list with one button for each saved world and reports the chosen world's name
 * through onOpen. The backdrop is the root of the whole window, so Close removes everything by
 * destroying it; going back, the window's close control and a click on a row all use it. Rows are
 * built once from the given list, and their text and image come from Describe and LoadThumbnail.
 */
namespace Tamberlyn.Game;

/// <summary>A window that lists the saved worlds; a click on one continues it.</summary>
public static class SavedWorldList
{
    const float RowHeight = 116;
    const int MaxVisibleRows = 5;

    static readonly Vector2 thumbnailSize = new(160, 90);

    public static void Show(Transform parent, IReadOnlyList<WorldInfoSave> worlds, Action<string> onOpen)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(SavedWorldList));
        ModalScreen.AddTo(backdrop.SceneObject, onBack: Close);
        var window = GameUi.Window(backdrop.Transform, static texts => texts.savedWorldsTitle, 900, onClose: Close);
        var list = Ui.ScrollList(window.Content.Transform, spacing: 8);
        // Each row takes 116 + 8 = 124, so two worlds give a height of 272, and five or more give
        // 644 and scroll.
        list.Rect.SetLayoutSize(height: Math.Min(worlds.Count, MaxVisibleRows) * (RowHeight + 8) + 24);
        foreach (var (index, world) in worlds.Index())
            AddRow(list.Content, index + 1, world, () =>
            {
                // The row's button goes with the window, but the captured world remains readable
                // for the callback.
                Close();
                onOpen(world.name);
            });

        void Close() => EngineObject.Destroy(backdrop.SceneObject);
    }

    static void AddRow(Transform parent, int number, WorldInfoSave world, Action onClick)
    {
        const float Margin = 13;
        var button = Ui.Button(parent, "", onClick).Named($"SavedWorld{number}");
        button.Rect.SetLayoutSize(height: RowHeight);
        var thumbnail = Ui.Image(button.Transform, LoadThumbnail(world), name: "Thumbnail");
        thumbnail.Rect.Anchor(new(0, 0.5f), new(0, 0.5f)).Pivot = new(0, 0.5f);
        (thumbnail.Rect.AnchoredPosition, thumbnail.Rect.SizeDelta) = (new(Margin, 0), thumbnailSize);
        // The text starts right of the thumbnail, at 160 + 26 + 6 = 192.
        var textLeft = thumbnailSize.X + 2 * Margin + 6;
        var name = Ui.Label(button.Transform, world.name, alignment: TextAnchor.UpperLeft);
        // Players type these names, so markup in one has to appear as ordinary characters.
        name.RichText = false;
        name.Rect.Fill(textLeft, 16, Margin, 16);
        Ui.Label(button.Transform, size: Theme.Current.smallSize, alignment: TextAnchor.LowerLeft)
            .Localize(texts => Describe(world, texts)).Rect.Fill(textLeft, 20, Margin, 20);
    }

    static string Describe(WorldInfoSave world, LocalizationData texts)
    {
        // The saved numbers are indexes into these arrays, so the order must match them: size 2
        // reads as large and mode 1 as building. Size must be 0 to 2 and mode 0 to 3.
        string[] sizes = [texts.small, texts.middle, texts.large];
        string[] modes = [texts.survival, texts.building, texts.adventure, texts.battle];
        return $"{modes[world.mode]}, {sizes[world.size]}, {texts.seedWorld} {world.seed}";
    }

    /// <summary>The screenshot taken on leaving; the biome's image if there is none or it is damaged.</summary>
    static Sprite? LoadThumbnail(WorldInfoSave world)
    {
        if (WorldScreenshot.TryLoad(world.name) is { } screenshot)
            return new Sprite(screenshot);
        // The image is named after the enum value with a small first letter, so MixedForest loads
        // mixedForest.
        var biome = ((WorldBiome)world.biome).ToString();
        return Assets.Load<Sprite>($"Textures/Biomes/{char.ToLowerInvariant(biome[0])}{biome[1..]}");
    }
}
