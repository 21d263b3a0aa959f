/*
 * Builds a window of emote buttons from the game database and reports the chosen one through a
 * callback. The lists are read once, in Build, so later changes to them do not appear. Choosing an
 * emote, going back and closing the window all end in Hide, which keeps the object for the next
 * Show.
 */
namespace Tamberlyn.Game;

/// <summary>Lists the emotes, one column per kind, and closes when one is chosen.</summary>
public sealed class EmoteMenu : Component
{
    /// <summary>Builds the menu, closed. The callback receives the name of the animator state.</summary>
    public static EmoteMenu Build(Transform parent, Action<string> onChosen)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(EmoteMenu));
        backdrop.SceneObject.SetActive(false);
        var menu = backdrop.SceneObject.Add<EmoteMenu>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack: menu.Hide);
        var columns = Ui.Row(GameUi.Window(backdrop.Transform, static texts => texts.animations, 1200, onClose: menu.Hide).Content.Transform);
        // The lists can differ in length, so the columns are aligned at their tops.
        columns.ChildAlignment = TextAnchor.UpperLeft;
        var content = GameDataBase.Instance;
        AddColumn(static texts => texts.dances, content.danceAnimationList);
        AddColumn(static texts => texts.emotions, content.emotionsAnimationList);
        AddColumn(static texts => texts.gestures, content.gesturesAnimationList);
        AddColumn(static texts => texts.jokes, content.jokesAnimationList);
        return menu;

        void AddColumn(TextSource heading, List<CharacterProductData> emotes)
        {
            var column = Ui.Column(columns.Transform, spacing: 8);
            // Four columns of 274 take 1096 of the window's 1200 units, which leaves 104 for gaps
            // and padding.
            column.Rect.SetLayoutSize(width: 274);
            GameUi.Hint(column.Transform, heading).Alignment = TextAnchor.MiddleCenter;
            // Each button gets two actions, one to hide the menu and one to report the emote. The
            // loop variable is new in each round, so every listener keeps its own emote. The
            // animation is read on the click and must be set by then.
            foreach (var emote in emotes)
                GameUi.Button(column.Transform, emote.id, _ => emote.title.Get(), menu.Hide).OnClick.AddListener(() => onChosen(emote.animation!.Name));
        }
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);
}
