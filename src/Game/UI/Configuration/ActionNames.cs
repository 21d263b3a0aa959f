namespace Tamberlyn.Game;

/// <summary>What players read for behaviour states and animation clips. A new one without an entry is shown by its own name.</summary>
public sealed class ActionNames
{
    const string Path = "DataBase/ActionNames";

    static readonly RetryingLazy<ActionNames> instance = new(static () => new ActionNames(DataNode.Load(Assets.FindFile(Path, ".yaml")!)));

    readonly Dictionary<string, LocalizationString> behaviours, clips;

    ActionNames(DataNode file)
    {
        // Creating the library registers the converter for localized texts.
        _ = DefinitionLibrary.Instance;
        (behaviours, clips) = (Read("behaviours"), Read("clips"));

        Dictionary<string, LocalizationString> Read(string section) =>
            file[section]!.Entries.ToDictionary(static entry => entry.Key, static entry => DataReader.Read<LocalizationString>(entry.Value)!);
    }

    public static ActionNames Instance => instance.Value;

    public IEnumerable<string> Clips => clips.Keys;

    public string GetBehaviour(Creature.VisibleState state) => Get(behaviours, $"{state}");

    public string GetBehaviour(CharacterState state) => Get(behaviours, $"{state}");

    public string GetClip(string name) => Get(clips, name);

    static string Get(Dictionary<string, LocalizationString> names, string name) => names.TryGetValue(name, out var text) ? text.Get() : StringUtil.FormatCamelCase(name);
}
