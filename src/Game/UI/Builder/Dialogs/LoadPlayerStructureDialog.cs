/*
 * Lets the player switch to another saved structure without leaving the builder. The list is read
 * again at each opening, so structures saved since the last time appear.
 */
namespace Tamberlyn.Game;

/// <summary>The list of saved structures inside the builder.</summary>
public sealed class LoadPlayerStructureDialog : Component
{
    PlayerStructureList list = null!;

    public static LoadPlayerStructureDialog Build(Transform parent)
    {
        // Declared first so that the frame's close handler can capture it; it is assigned before
        // the handler can run.
        LoadPlayerStructureDialog dialog = null!;
        var frame = new MenuFrame(parent, nameof(LoadPlayerStructureDialog), static texts => texts.builderOpen, PlayerStructureList.WindowSize, () => dialog.CloseDialog());
        dialog = frame.Root.Add<LoadPlayerStructureDialog>();
        GameUi.Hint(frame.Header, static texts => texts.builderOpenMessage).Rect.Stretch(height: 0);
        // Choosing a row closes this dialog first and then loads the structure.
        dialog.list = new(frame, onSelect: dialog.CloseDialog);
        return dialog;
    }

    public void ShowDialog()
    {
        list.Fill(PlayerBuilderManager.Instance.GetDataList());
        SceneObject.SetActive(true);
    }

    public void CloseDialog() => SceneObject.SetActive(false);
}
