namespace Tamberlyn.Game;

/// <summary>Lists the emotes that the player has unlocked, and closes when one is chosen.</summary>
public sealed class PlayAnimationView : Component
{
    const int Columns = 4;

    static readonly Vector2 cellSize = new(264, 84);

    Transform listViewTransform = null!;
    Button moreButton = null!;
    Action<string> onChosen = null!;

    /// <summary>Builds the panel, closed. The callback receives the name of the animator state.</summary>
    public static PlayAnimationView Build(Transform parent, Action<string> onChosen)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(PlayAnimationView));
        backdrop.Hide();
        var view = backdrop.SceneObject.Add<PlayAnimationView>();
        view.onChosen = onChosen;
        var theme = Theme.Current;
        var width = Columns * (cellSize.X + theme.spacing / 2) - theme.spacing / 2 + 2 * theme.padding;
        var content = GameUi.Window(backdrop.Transform, static texts => texts.animations, width, onClose: view.Hide).Content.Transform;
        view.listViewTransform = Ui.Grid(content, cellSize, Columns).Transform;
        view.moreButton = GameUi.Button(content, "MoreEmotes", static texts => texts.more, view.Hide, ButtonKind.Special);
        view.moreButton.Hide();
        return view;
    }

    /// <summary>Shows the button that leads to the emotes on sale.</summary>
    public void SetMoreAction(Action action)
    {
        moreButton.OnClick.AddListener(action);
        moreButton.Show();
    }

    protected override void OnEnable()
    {
        foreach (var cell in listViewTransform.Children.ToArray())
            DestroyNow(cell.SceneObject);
        var content = GameDataBase.Instance;
        AddCells(content.danceAnimationList, "music");
        AddCells(content.emotionsAnimationList, "hudEmotes");
        AddCells(content.gesturesAnimationList, "hand");
        AddCells(content.jokesAnimationList, "star");
    }

    /// <param name="defaultIcon">For emotes that have no icon of their own.</param>
    void AddCells(List<CharacterProductData> emotes, string defaultIcon)
    {
        foreach (var emote in emotes.Where(static emote => emote.IsUnlock()))
        {
            var button = GameUi.Button(listViewTransform, emote.id, _ => emote.GetTitleText(), this.Hide);
            button.OnClick.AddListener(() => onChosen(emote.animation!.Name));
            button.Caption().Alignment = TextAnchor.MiddleLeft;
            button.AddIcon(emote.icon ?? Theme.Current.Sprite(defaultIcon));
        }
    }
}
