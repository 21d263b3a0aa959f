/*
 * Fills a window's content with one row per saved structure and handles clicks on them. Its owner
 * calls Fill before showing the window. Opening and deleting go through PlayerBuilderManager by
 * id, so names need not be unique, and a deletion rebuilds the rows from the manager's list.
 */
namespace Tamberlyn.Game;

/// <summary>The rows of saved structures, each of which opens or deletes one.</summary>
sealed class PlayerStructureList
{
    public static readonly Vector2 WindowSize = new(1000, 760);

    const float RowHeight = 84;

    readonly Transform root;
    readonly Transform rows;
    readonly Text emptyText;
    readonly Action? onSelect;

    /// <param name="onSelect">Runs before a structure is opened.</param>
    public PlayerStructureList(MenuFrame frame, Action? onSelect)
    {
        (root, this.onSelect) = (frame.Root.Transform, onSelect);
        var view = Ui.ScrollList(frame.Content);
        rows = view.Content;
        emptyText = Ui.Label(view.Transform, color: Theme.Current.textMuted, alignment: TextAnchor.MiddleCenter).Localize(static texts => texts.builderListEmpty);
    }

    public void Fill(List<(int Id, string Name)> structures)
    {
        // The rows are rebuilt from scratch, so the old ones must go first or they would appear
        // twice.
        MenuFrame.Clear(rows);
        emptyText.SceneObject.SetActive(structures.Count == 0);
        foreach (var (id, name) in structures)
            AddRow(id, name);
    }

    void AddRow(int id, string name)
    {
        var row = Ui.Row(rows, spacing: 8, name: "Entry").Transform;
        // The combined delegate runs onSelect first, then the load. Adding to a null onSelect is
        // allowed in C# and leaves just the load.
        var open = Ui.Button(row, name, onSelect + (() => PlayerBuilderManager.Instance.LoadBuilder(id))).Named($"Structure{id}");
        // Players choose these names, so any markup in them is shown as plain text.
        open.Caption().RichText = false;
        open.Rect.SetLayoutSize(height: RowHeight).Stretch(height: 0);
        open.AddIcon(Theme.Current.Sprite("cube"));
        // The question is attached to the window's root rather than to the row, which Fill removes
        // after the deletion.
        Ui.IconButton(row, "trash", () => YesNoDialogView.Show(root, static texts => texts.attention, static texts => texts.builderDeleteQuestion, () => Delete(id)), ButtonKind.Danger)
            .Named($"DeleteStructure{id}").Rect.SetLayoutSize(RowHeight, RowHeight);
    }

    void Delete(int id)
    {
        PlayerBuilderManager.Instance.DeleteStructure(id);
        Fill(PlayerBuilderManager.Instance.GetDataList());
    }
}
