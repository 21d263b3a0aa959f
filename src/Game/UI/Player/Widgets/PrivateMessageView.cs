namespace Tamberlyn.Game;

/// <summary>Short-lived notices for the local player, such as why an action was refused. They are never sent over the network.</summary>
public sealed class PrivateMessageView : Component
{
    const float LifeTime = 3;

    /// <summary>Oldest first.</summary>
    readonly List<(Text Label, float EndTime)> entries = [];

    public IEnumerable<string> Messages => entries.Select(static entry => entry.Label.Value);

    public static PrivateMessageView Build(Transform parent)
    {
        var messageList = Ui.Column(parent, spacing: 4, name: "Notices").Rect;
        messageList.Pin(new(0.5f, 0), new(0, 310), new(900, 0)).FitContents();
        return messageList.SceneObject.Add<PrivateMessageView>();
    }

    /// <summary>A notice that is already shown is renewed, because a held button repeats its refusal several times a second.</summary>
    public void SendPrivateMessage(string message)
    {
        for (var i = 0; i < entries.Count; i++)
            if (entries[i].Label.Value == message)
            {
                entries[i] = (entries[i].Label, Time.UnscaledNow + LifeTime);
                return;
            }
        var label = HudStyle.Label(Transform, size: 28);
        (label.RichText, label.Value, label.Color) = (false, message, Theme.Current.gold);
        entries.Add((label, Time.UnscaledNow + LifeTime));
    }

    protected override void OnFrame()
    {
        for (var i = entries.Count - 1; i >= 0; i--)
            if (Time.UnscaledNow >= entries[i].EndTime)
            {
                Destroy(entries[i].Label.SceneObject);
                entries.RemoveAt(i);
            }
    }
}
