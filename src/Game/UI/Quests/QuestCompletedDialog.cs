/*
 * Fills a small panel with a quest's icon and reward and hides it again when its time is up. Build
 * wires the panel, both public show methods go through Open with a different heading, and OnFrame
 * fades and closes it. One dialog is reused, so a second quest replaces the first and restarts the
 * time.
 */
namespace Tamberlyn.Game;

/// <summary>Shows what a completed quest has paid. It leaves the player in control, and closes on a click or after a few seconds.</summary>
public sealed class QuestCompletedDialog : Component
{
    const float DisplaySeconds = 4;
    const float FadeSeconds = 0.4f;

    Text heading = null!;
    Image icon = null!;
    QuestRewardRow rewards = null!;
    CanvasGroup group = null!;
    float endTime;

    /// <summary>Built hidden.</summary>
    public static QuestCompletedDialog Build(Transform parent)
    {
        var panel = Ui.Panel(parent, "QuestCompleted");
        panel.Hide();
        // Above the quest message, clear of the toolbar, the tool tip and the crafting windows.
        panel.Rect.Pin(Vector2.UnitY, new(HudStyle.Margin, -8), new(520, 98));
        var dialog = panel.SceneObject.Add<QuestCompletedDialog>();
        dialog.group = panel.SceneObject.Add<CanvasGroup>();
        var button = panel.SceneObject.Add<Button>();
        (button.TargetGraphic, button.IsNavigable) = (panel, false);
        // A click hides the panel at once, without waiting for endTime.
        button.OnClick.AddListener(dialog.Hide);

        var row = Ui.Row(panel.Transform, spacing: 12).Rect.Fill(18, 8, 18, 8);
        dialog.icon = Ui.Icon(row, null, 56);
        var column = Ui.Column(row, spacing: 0).Rect.SetLayoutSize(width: 0).Stretch(height: 0);
        dialog.heading = MenuFrame.AddCaption(column, 28, TextAnchor.MiddleLeft);
        dialog.heading.Color = Theme.Current.gold;
        dialog.rewards = new QuestRewardRow(column, prefix: "+ ", textSize: 24);
        return dialog;
    }

    public void ShowCompletedDialog(QuestData quest) => Open(quest, static texts => texts.dialogTitleQuestCompleted);

    public void ShowAllCompleted(QuestData lastQuest) => Open(lastQuest, static texts => texts.dialogTitleAllQuestsCompleted);

    protected override void OnFrame()
    {
        // The clamp keeps the panel opaque until the last 0.4 seconds; with 0.1 seconds left,
        // alpha is 0.25.
        group.Alpha = Math.Clamp((endTime - Time.UnscaledNow) / FadeSeconds, 0, 1);
        if (Time.UnscaledNow >= endTime)
            this.Hide();
    }

    /// <summary>
    /// The new end time is set before the panel is shown, because OnFrame would hide it again on
    /// finding the old one expired.
    /// </summary>
    void Open(QuestData quest, TextSource title)
    {
        heading.Localize(title);
        icon.Sprite = quest.icon;
        rewards.Set(quest);
        (endTime, group.Alpha) = (Time.UnscaledNow + DisplaySeconds, 1);
        this.Show();
    }
}
