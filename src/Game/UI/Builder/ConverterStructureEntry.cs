/*
 * Wraps a button as a list row whose label and action are supplied after it is built, through Init
 * and SetAction.
 */
namespace Tamberlyn.Game;

/// <summary>A row of the structure lists in a world.</summary>
public sealed class ConverterStructureEntry : Component
{
    public Text title = null!;
    Action? _action;

    public static ConverterStructureEntry Build(Transform list)
    {
        var button = Ui.Button(list, "");
        var entry = button.SceneObject.Add<ConverterStructureEntry>();
        entry.title = button.Caption();
        // Players name their own structures.
        entry.title.RichText = false;
        // The listener is Select rather than the action itself, so SetAction can replace the
        // action later without touching the button. Until one is set, a click does nothing.
        button.OnClick.AddListener(entry.Select);
        return entry;
    }

    public void Init(string text) => (title.Value, SceneObject.Name) = (text, $"Structure_{text}");

    public void SetAction(Action? action) => _action = action;

    public void Select() => _action?.Invoke();
}
