namespace Tamberlyn.Game;

/// <summary>Shows a saved world's screenshot on the object's image. The biome's image stands in while it loads, or if it is missing or damaged.</summary>
sealed class WorldThumbnail : Component
{
    WorldInfoSave? world;
    Texture2D? screenshot;

    public void Show(WorldInfoSave info)
    {
        world = info;
        Get<Image>()!.Sprite = WorldMenu.GetImageByBiome(info.biome);
        LoadScreenshot(info).Forget();
    }

    protected override void OnDestroy() => Destroy(screenshot);

    async Task LoadScreenshot(WorldInfoSave info)
    {
        if (await TaskProxy.Run(() => WorldScreenshot.GetWorldImage(info.name)) is not { } loaded || !this.Exists() || world != info)
            return;
        Destroy(screenshot);
        Get<Image>()!.Sprite = new Sprite(screenshot = loaded);
    }
}
