/*
 * Turns the trade files into lists of goods. LoadAll finds the files and loads each by name, while
 * Load builds one object from a single file and passes its entries through ReadGood.
 */
namespace Tamberlyn.Game;

/// <summary>What a trader offers: blocks and items. The files are described in assets/DataBase/Trade/README.md.</summary>
public sealed class TradeDataBase : EngineObject
{
    public const string Folder = "DataBase/Trade";

    public BaseData[] tradeDatas = [];

    /// <summary>
    /// Ordinal order keeps the result independent of the file system and the culture.
    /// </summary>
    public static TradeDataBase[] LoadAll() =>
        [.. Directory.EnumerateFiles(Path.Combine(Assets.Root, Folder), "*.yaml").Order(StringComparer.Ordinal)
            .Select(static file => Assets.Load<TradeDataBase>($"{Folder}/{Path.GetFileNameWithoutExtension(file)}")!)];

    internal static TradeDataBase? Load(string path) => Assets.FindFile(path, ".yaml") is { } file
        ? new() { Name = Path.GetFileName(path), tradeDatas = [.. DataNode.Load(file).Items.SelectMany(static row => row.Items).Select(ReadGood)] }
        : null;

    /// <summary>
    /// A good without a positive price stops the load with an error at its node.
    /// </summary>
    static BaseData ReadGood(DataNode node) =>
        DefinitionLibrary.Instance.Find<BaseData>(node.Text, node) is var good && good.GetCurrency().amount > 0 ? good : throw node.Error($"'{node.Text}' has no price");
}
