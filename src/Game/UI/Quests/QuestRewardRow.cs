/*
 * Lays out two icon and number pairs once, in the constructor, and lets Set refill them for
 * another quest. The row belongs to the parent it is given, and owners can hide it through Rect.
 */
namespace Tamberlyn.Game;

/// <summary>A quest's currency and experience, each with its icon.</summary>
sealed class QuestRewardRow
{
    public readonly RectTransform Rect;

    readonly Image rewardIcon;
    readonly Text rewardAmount;
    readonly Text expAmount;
    readonly string prefix;

    /// <param name="prefix">Precedes both numbers.</param>
    public QuestRewardRow(Transform parent, string prefix, float textSize)
    {
        const float IconSize = 32;
        this.prefix = prefix;
        Rect = Ui.Row(parent, spacing: 6, name: "Rewards").Rect;
        (rewardIcon, rewardAmount) = Add("gold");
        (_, expAmount) = Add("experience");

        (Image, Text) Add(string sprite)
        {
            var icon = Ui.Icon(Rect, Theme.Current.Sprite(sprite), IconSize);
            var label = Ui.Label(Rect, size: textSize);
            (label.Bold, label.Wrap) = (true, false);
            // The width grows with the prefix: at size 24, "x" gives 24 * 2.1 = 50.4 and "+ "
            // gives 62.4.
            label.Rect.SetLayoutSize(width: textSize * (1.6f + 0.5f * prefix.Length));
            label.AutoSize = true;
            return (icon, label);
        }
    }

    public void Set(QuestData quest)
    {
        // Replaces the initial gold icon, since the reward decides its own; the experience icon
        // stays fixed.
        rewardIcon.Sprite = quest.reward.GetIcon();
        (rewardAmount.Value, expAmount.Value) = ($"{prefix}{quest.reward.amount}", $"{prefix}{quest.exp}");
    }
}
