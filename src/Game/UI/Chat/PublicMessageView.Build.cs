namespace Tamberlyn.Game;

public sealed partial class PublicMessageView
{
    const float WindowWidth = 860;

    /// <summary>Ends below the quest panel.</summary>
    const float WindowHeight = 430;

    const float WindowPadding = 20;
    const float RecentLinesWidth = 680;

    SceneObject chatView = null!;
    VerticalLayout recentLines = null!;
    ScrollView scrollRect = null!;
    InputField inputField = null!;
    EmojiView emojiView = null!;
    Action<string> onSend = null!;

    // Null in offline worlds.
    Image? microphoneIcon;
    Image? voiceIcon;

    /// <summary>Builds the chat, closed, with its lower left corner at <paramref name="origin"/>. The voice buttons are added only online.</summary>
    public static PublicMessageView Build(Transform parent, Vector2 origin, bool isOnline, Action<string> onSend)
    {
        var view = Ui.Rect(parent, "Chat").SceneObject.Add<PublicMessageView>();
        view.onSend = onSend;
        ((RectTransform)view.Transform).Mirrors = false;
        view.BuildRecentLines(origin);
        view.BuildWindow(origin, isOnline);
        return view;
    }

    /// <summary>Lines hold other players' text, so only emoji tags are parsed.</summary>
    static Text BuildLineLabel(Transform parent)
    {
        var label = Ui.Label(parent, alignment: TextAnchor.LowerLeft);
        label.SpriteTagsOnly = true;
        return label;
    }

    static Image AddVoiceButton(Transform parent, string name, string icon, Action onClick) =>
        Ui.IconButton(parent, icon, onClick).Named(name).SceneObject.GetAllInChildren<Image>(includeInactive: true).Last();

    static void ToggleMicrophone() => NetworkManager.Instance?.EnableVoiceChat(!NetworkManager.Instance.IsMicroActive);

    static void OnToggleMuteAll() => NetworkManager.Instance?.ToggleMuteAll();

    void BuildRecentLines(Vector2 origin)
    {
        recentLines = Ui.Column(Transform, spacing: 2, name: "RecentLines");
        // No vertical padding, so that the background has no height while there are no lines.
        recentLines.Padding = new Padding(12, 12, 0, 0);
        var background = recentLines.SceneObject.Add<Image>();
        (background.Color, background.RaycastTarget) = (Theme.Current.backdrop.WithAlpha(0.45f), false);
        recentLines.Rect.Pin(Vector2.Zero, origin, new(RecentLinesWidth, 0)).FitContents();
        for (var i = 0; i < RecentLineCount; i++)
        {
            var label = recentLabels[i] = BuildLineLabel(recentLines.Transform);
            // Straight down, which needs no other bitmap of a letter, unlike an outline. Others could slow the frames with lines of ever new characters.
            (label.ShadowOffset, label.ShadowColor) = (new(0, -2), Theme.Current.textDark);
            label.Hide();
        }
    }

    void BuildWindow(Vector2 origin, bool isOnline)
    {
        chatView = Ui.Rect(Transform, "ChatView").SceneObject;
        chatView.SetActive(false);
        // Not closed by attacks: it leaves the view free, and the rest of a typed line would act as gameplay keys.
        chatView.Add<ModalScreen>();
        chatView.Add<BackHandler>().OnBack = Close;
        ClickCatcher.Build(chatView.Transform, Close);
        var panel = Ui.Panel(chatView.Transform, "ChatWindow");
        panel.Color = Color.White.WithAlpha(0.92f);
        panel.Rect.Pin(Vector2.Zero, origin, new(WindowWidth, WindowHeight));
        var column = Ui.Column(panel.Transform, spacing: 12, padding: WindowPadding);
        scrollRect = Ui.ScrollList(column.Transform, spacing: 2, name: "ChatHistory");
        var row = Ui.Row(column.Transform, spacing: 8);
        row.Rect.SetLayoutSize(height: Theme.Current.controlHeight).Stretch(height: 0);
        inputField = Ui.Input(row.Transform, onEndEdit: OnEndEdit).Named("ChatInput");
        ((Text)inputField.Placeholder!).Localize(static texts => texts.chatPlaceholder);
        inputField.OnSubmit.AddListener(_ => OnClickSendButton());
        emojiView = EmojiView.Build(panel.Transform, AddToMessage);
        Ui.IconButton(row.Transform, Emojis.Get(0), emojiView.Toggle).Named("Emojis");
        if (isOnline)
        {
            microphoneIcon = AddVoiceButton(row.Transform, "ChatMicrophone", "microphoneOff", ToggleMicrophone);
            voiceIcon = AddVoiceButton(row.Transform, "ChatVoice", "soundOff", OnToggleMuteAll);
        }
        Ui.IconButton(row.Transform, "play", OnClickSendButton, ButtonKind.Primary).PointAlongText().Named("Send");
    }
}
