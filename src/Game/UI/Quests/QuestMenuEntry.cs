/*
 * Builds a quest's card and keeps its title, progress and completion state up to date. Build
 * creates the empty card and Initialize binds a quest to it, after which the amount and completion
 * can be set separately.
 */
namespace Tamberlyn.Game;

/// <summary>One row of the quest list.</summary>
public sealed class QuestMenuEntry : Component
{
    public Image icon = null!;
    public Text titleText = null!;
    public Text descriptionText = null!;
    public SceneObject checkMark = null!;
    public QuestData currentData = null!;

    QuestRewardRow rewards = null!;

    public static QuestMenuEntry Build(Transform list, string name)
    {
        var card = Ui.Card(list, name);
        card.Rect.SetLayoutSize(height: 112);
        var entry = card.SceneObject.Add<QuestMenuEntry>();
        var row = Ui.Row(card.Transform, spacing: 20).Rect.Fill(20, 6, 20, 6);
        entry.icon = Ui.Icon(row, null, 72);
        var texts = Ui.Column(row, spacing: 0).Rect.SetLayoutSize(width: 0).Stretch(height: 0);
        entry.titleText = MenuFrame.AddCaption(texts, 28, TextAnchor.MiddleLeft);
        entry.descriptionText = Ui.Hint(texts);
        entry.rewards = new QuestRewardRow(row, prefix: "x", textSize: 24);
        var check = Ui.Icon(row, Theme.Current.Sprite("check"), 64).Named("Check");
        (check.Color, entry.checkMark) = (Theme.Current.green, check.SceneObject);
        return entry;
    }

    public void Initialize(QuestData quest)
    {
        // Must come before SetCurrentAmount, whose text reads the title and the target amount from
        // this field.
        currentData = quest;
        icon.Sprite = quest.icon;
        descriptionText.Localize(_ => quest.GetDescription());
        rewards.Set(quest);
        // Every bound quest starts as open with no progress, so callers set the real state
        // afterwards.
        SetCurrentAmount(0);
        SetCompleted(false);
    }

    /// <summary>
    /// Progress is part of the title: 3 of 10 gives the quest's title followed by 3/10.
    /// </summary>
    public void SetCurrentAmount(int amount) => titleText.Localize(_ => $"{currentData.GetTitle()} {amount}/{currentData.amount}");

    /// <summary>
    /// The check mark and the reward exclude each other: a completed quest shows only the mark.
    /// </summary>
    public void SetCompleted(bool state)
    {
        checkMark.SetActive(state);
        rewards.Rect.SceneObject.SetActive(!state);
    }
}
