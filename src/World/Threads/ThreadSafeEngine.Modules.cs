namespace Tamberlyn.World;

/// <summary>Switches the chunk material module at runtime.</summary>
public sealed partial class ThreadSafeEngine
{
    /// <summary>Redraws the chunks around the player.</summary>
    public static void RedrawWorld() => WorldHost.View.Redraw();

    /// <summary>Completes when the module is installed; one that uses a texture array waits until that array is built.</summary>
    internal static async Task SetModule(Chunk.ModuleType module)
    {
        var usesArray = module is Chunk.ModuleType.Array2D or Chunk.ModuleType.Array2DShadow or Chunk.ModuleType.Array2DCoolGreedy;
        ToggleArray2DSupport(usesArray);
        if (usesArray)
            Array2DSpriteManager.Instance.OrNull()?.Generate();
        while (usesArray && Array2DSpriteManager.Instance is { IsBusy: true })
            await Task.Delay(1);
        // Another module may have been selected in the meantime.
        if (_isUseArray2D != usesArray)
            return;
        MaterialDataBase.Initialize();
        Chunk.SetMaterialModule(module);
    }
}
