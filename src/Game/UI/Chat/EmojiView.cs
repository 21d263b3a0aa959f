namespace Tamberlyn.Game;

/// <summary>The emoji picker, above the chat's input line. It hides when an emoji is chosen.</summary>
public sealed class EmojiView : Component
{
    const int Columns = 8;
    const float CellSize = 64;
    const float Spacing = 6;
    const float Padding = 18;

    /// <summary>Builds the picker, hidden. The callback receives the emoji's tag.</summary>
    public static EmojiView Build(Transform parent, Action<string> onChosen)
    {
        var panel = Ui.Panel(parent, nameof(EmojiView));
        panel.Hide();
        var view = panel.SceneObject.Add<EmojiView>();
        var cells = new Vector2(Columns, (Emojis.Count + Columns - 1) / Columns);
        panel.Rect.Pin(Vector2.UnitX, new(-20, 96), cells * (CellSize + Spacing) + new Vector2(2 * Padding - Spacing));
        panel.SceneObject.Add<BackHandler>().OnBack = view.Hide;
        var grid = Ui.Grid(panel.Transform, new(CellSize), Columns, Spacing);
        grid.Rect.Fill(Padding);
        foreach (var index in Enumerable.Range(0, Emojis.Count))
            Ui.IconButton(grid.Transform, Emojis.Get(index), view.Hide).Named($"Emoji{index}").OnClick.AddListener(() => onChosen(Emojis.GetTag(index)));
        return view;
    }

    public void Toggle() => SceneObject.SetActive(!SceneObject.ActiveSelf);
}
