namespace Tamberlyn.Game;

/// <summary>The structures that the in-world building mode and the developer menu list.</summary>
public sealed class ConverterDataBase : EngineObject
{
    public const string AssetPath = "DataBase/ConverterDataBase";

    public StructureData[] structure = [];

    public static ConverterDataBase? Instance { get; private set; }

    public static void Initialize() => Instance ??= DatabaseFile.Load<ConverterDataBase>(AssetPath);
}
