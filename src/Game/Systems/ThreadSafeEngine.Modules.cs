namespace Tamberlyn.Game;

public sealed partial class ThreadSafeEngine
{
    /// <summary>Draws blocks with a material for each picture.</summary>
    public static void SetCoolModule() => SetModule(Chunk.ModuleType.Cool, isArray: false);

    /// <summary>Draws blocks from the texture array.</summary>
    public static void SetArray2DModule() => SetModule(Chunk.ModuleType.Array2DCoolGreedy, isArray: true);

    /// <summary>Shows the chunks around the player anew.</summary>
    public static void RedrawWorld() => WorldEntity.Instance.OrNull()?.RedrawWorld();

    static void SetModule(Chunk.ModuleType module, bool isArray)
    {
        ToggleArray2DSupport(isArray);
        if (isArray)
            Array2DSpriteManager.Instance.OrNull()?.Generate();
        MaterialDataBase.Initialize();
        Chunk.SetMaterialModule(module);
    }
}
