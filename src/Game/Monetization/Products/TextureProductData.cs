namespace Tamberlyn.Game;

/// <summary>A block texture pack.</summary>
public sealed class TextureProductData : BaseGameProductData
{
    /// <summary>The pack's name below DataBase/Textures.</summary>
    public string dataBaseName = "";

    public override bool IsUsed() => BlockTextureManager.IsUsed(id);

    public override void Use()
    {
        // Applying a pack also starts the rebuild of the texture array.
        BlockTextureManager.SetTexturePack(dataBaseName);
        BlockTextureManager.Use(id);
        RedrawWhenTexturesAreReady().Forget();
    }

    static async Task RedrawWhenTexturesAreReady()
    {
        await Task.Yield();
        while (Array2DSpriteManager.Instance is { IsBusy: true })
            await Task.Delay(1);
        ThreadSafeEngine.RedrawWorld();
    }
}
