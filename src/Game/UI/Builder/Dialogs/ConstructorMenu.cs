/*
 * Shows the saved structures in a window with a button for starting a new one. Build creates the
 * window once, and Show refills the rows before opening it, so the list matches the data it is
 * given.
 */
namespace Tamberlyn.Game;

/// <summary>The lobby's list of the player's structures, which opens the builder.</summary>
public sealed class ConstructorMenu : Component
{
    PlayerStructureList list = null!;

    public static ConstructorMenu Build(Transform parent)
    {
        // The frame needs its close handler before the menu exists. The lambda captures the
        // variable, which is assigned on the next line but one, before anyone can click.
        ConstructorMenu menu = null!;
        var frame = new MenuFrame(parent, nameof(ConstructorMenu), static texts => texts.editor, PlayerStructureList.WindowSize, () => menu.Close());
        menu = frame.Root.Add<ConstructorMenu>();
        GameUi.Hint(frame.Header, static texts => texts.builderListMessage).Rect.Stretch(height: 0);
        GameUi.Button(frame.Header, "CreateStructure", static texts => texts.create, static () => PlayerBuilderManager.Instance.CreateNewStructure(), ButtonKind.Primary)
            .Rect.SetLayoutSize(260, Theme.Current.controlHeight);
        // No extra step is needed before a structure opens, so the rows only call LoadBuilder.
        menu.list = new(frame, onSelect: null);
        return menu;
    }

    public void Show() => Show(PlayerBuilderManager.Instance.GetDataList());

    public void Show(List<(int Id, string Name)> structures)
    {
        list.Fill(structures);
        MenuFrame.Open(this);
    }

    public void Close() => SceneObject.SetActive(false);
}
