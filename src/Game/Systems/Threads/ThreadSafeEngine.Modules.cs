namespace Tamberlyn.Game;

/// <summary>Changes the way of drawing blocks while the game runs.</summary>
public sealed partial class ThreadSafeEngine
{
    public static void SetDefaultModule() => SetSingle(Chunk.ModuleType.Default);

    public static void SetDefaultShadowModule() => SetSingle(Chunk.ModuleType.DefaultShadow);

    public static void SetCoolModule() => SetSingle(Chunk.ModuleType.Cool);

    public static void SetArray2DModule() => SetArray(Chunk.ModuleType.Array2D);

    public static void SetShadowArray2DModule() => SetArray(Chunk.ModuleType.Array2DShadow);

    /// <summary>Shows the chunks around the player anew.</summary>
    public static void RedrawWorld() => WorldEntity.Instance.OrNull()?.RedrawWorld();

    /// <summary>A material for each picture.</summary>
    static void SetSingle(Chunk.ModuleType module)
    {
        ToggleArray2DSupport(false);
        Install(module);
    }

    /// <summary>One texture array for all pictures, as soon as it is there.</summary>
    static void SetArray(Chunk.ModuleType module)
    {
        ToggleArray2DSupport(true);
        Array2DSpriteManager.Instance.OrNull()?.Generate();
        InstallWhenBuilt(module).Forget();
    }

    static async Task InstallWhenBuilt(Chunk.ModuleType module)
    {
        while (Array2DSpriteManager.Instance is { IsBusy: true })
            await Task.Delay(1);
        // Another way may have been chosen meanwhile.
        if (_isUseArray2D)
            Install(module);
    }

    static void Install(Chunk.ModuleType module)
    {
        MaterialDataBase.Initialize();
        Chunk.SetMaterialModule(module);
    }
}
