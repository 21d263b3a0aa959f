namespace Tamberlyn.Game;

/// <summary>
/// The chat. While it is closed, the latest lines show over the world for a few seconds. Open, it has the scrolling history and the input
/// line, which also takes console commands.
/// </summary>
public sealed partial class PublicMessageView : Component
{
    const int MAX_COUNT_MESSAGE = 100;
    const int RecentLineCount = 7;
    const float RecentLineSeconds = 10;
    const int ScrollDelayFrames = 3;

    static readonly Color[] LineColors = [Color.White, new(0.5f, 0.75f, 1), new(0.5f, 1, 0.75f), new(1, 0.5f, 0.5f)];

    readonly List<Line> lines = [];
    readonly Queue<Text> historyLabels = [];
    readonly Text[] recentLabels = new Text[RecentLineCount];

    public readonly record struct Line(string Text, ChatLineType Type, float HideTime)
    {
        /// <summary>Without the marks that isolate names and messages.</summary>
        public string PlainText => ForeignText.RemoveMarks(Text);
    }

    public static PublicMessageView? Instance { get => field.OrNull(); private set; }

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<Line> Lines => lines;

    public bool IsOpen => chatView.ActiveSelf;

    /// <summary>Adds a line on this peer. Line breaks are removed, so that a message can't imitate another player's line.</summary>
    public void SendChatMessage(string message, ChatLineType type)
    {
        var line = new Line(message.ReplaceLineEndings(" "), type, Time.UnscaledNow + RecentLineSeconds);
        // The player's own commands and whispers have the type Success.
        if (type is ChatLineType.Public)
            Log.Info($"Chat: {line.PlainText}");
        var isFull = lines.Count == MAX_COUNT_MESSAGE;
        if (isFull)
            lines.RemoveAt(0);
        lines.Add(line);
        var label = isFull ? historyLabels.Dequeue() : BuildLineLabel(scrollRect.Content);
        historyLabels.Enqueue(label);
        label.Transform.SiblingIndex = historyLabels.Count - 1;
        SetLine(label, line);
        if (IsOpen)
            this.ScrollToBottomDelayed(scrollRect, ScrollDelayFrames);
    }

    /// <summary>Opens the chat with an empty input line.</summary>
    public void OnClickChatButton()
    {
        recentLines.Hide();
        chatView.SetActive(true);
        inputField.Text = "";
        inputField.Activate();
        this.ScrollToBottom(scrollRect);
    }

    public void ActivateForPrivateMessage(string receiver)
    {
        OnClickChatButton();
        AddToMessage($"{receiver}:");
    }

    /// <summary>Appends to the input line and puts the caret at its end.</summary>
    public void AddToMessage(string addition)
    {
        inputField.Text += addition;
        inputField.Activate();
        inputField.CaretPosition = inputField.Text.Length;
    }

    /// <summary>Sends the input line and closes the chat.</summary>
    public void OnClickSendButton()
    {
        var text = inputField.Text;
        Close();
        onSend(text);
    }

    public void Close()
    {
        emojiView.Hide();
        chatView.SetActive(false);
        recentLines.Show();
    }

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        if (Instance is null || ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void OnFrame()
    {
        if (IsOpen)
            UpdateVoiceIcons();
        else
            UpdateRecentLines();
    }

    static void SetLine(Text label, Line line) => (label.Value, label.Color) = (line.Text, LineColors[(int)line.Type]);

    void UpdateRecentLines()
    {
        for (var i = 0; i < RecentLineCount; i++)
        {
            var index = lines.Count - RecentLineCount + i;
            var isShown = index >= 0 && Time.UnscaledNow < lines[index].HideTime;
            recentLabels[i].SceneObject.SetActive(isShown);
            if (isShown)
                SetLine(recentLabels[i], lines[index]);
        }
    }

    /// <summary>The input field consumes Escape to drop its focus; the same press also closes the chat.</summary>
    void OnEndEdit(string _)
    {
        if (IsOpen && Input.KeyDown(Key.Escape))
            Close();
    }

    void UpdateVoiceIcons()
    {
        if (NetworkManager.Instance is not { } hub)
            return;
        microphoneIcon?.Sprite = Theme.Current.Sprite(hub.IsMicroActive ? "microphone" : "microphoneOff");
        voiceIcon?.Sprite = Theme.Current.Sprite(hub.IsVoiceConnected ? "sound" : "soundOff");
    }
}
