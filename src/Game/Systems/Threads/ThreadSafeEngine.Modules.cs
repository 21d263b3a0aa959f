namespace Tamberlyn.Game;

/// <summary>Switches the chunk material module at runtime.</summary>
public sealed partial class ThreadSafeEngine
{
    public static void SetDefaultModule() => UseSingleTextureModule(Chunk.ModuleType.Default);

    public static void SetDefaultShadowModule() => UseSingleTextureModule(Chunk.ModuleType.DefaultShadow);

    public static void SetCoolModule() => UseSingleTextureModule(Chunk.ModuleType.Cool);

    public static void SetArray2DModule() => UseTextureArrayModule(Chunk.ModuleType.Array2D);

    public static void SetShadowArray2DModule() => UseTextureArrayModule(Chunk.ModuleType.Array2DShadow);

    /// <summary>Redraws the chunks around the player.</summary>
    public static void RedrawWorld() => WorldEntity.Instance.OrNull()?.RedrawWorld();

    /// <summary>Switches to a module with one material per texture.</summary>
    static void UseSingleTextureModule(Chunk.ModuleType module)
    {
        ToggleArray2DSupport(false);
        Install(module);
    }

    /// <summary>Switches to a module with one texture array for all blocks, once that array is built.</summary>
    static void UseTextureArrayModule(Chunk.ModuleType module)
    {
        ToggleArray2DSupport(true);
        Array2DSpriteManager.Instance.OrNull()?.Generate();
        InstallWhenBuilt(module).Forget();
    }

    static async Task InstallWhenBuilt(Chunk.ModuleType module)
    {
        while (Array2DSpriteManager.Instance is { IsBusy: true })
            await Task.Delay(1);
        // A module without a texture array may have been selected in the meantime.
        if (_isUseArray2D)
            Install(module);
    }

    static void Install(Chunk.ModuleType module)
    {
        MaterialDataBase.Initialize();
        Chunk.SetMaterialModule(module);
    }
}
