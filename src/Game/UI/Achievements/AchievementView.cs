/*
 * Builds one card from the completed flag passed in and the claimed flag asked of
 * AchievementRewardsData. Image, title and description are placed in every state; the area on the
 * right then gets a check mark once claimed, a button around the reward when it can be claimed, or
 * the bare reward while locked. The card doesn't update itself, so after a claim it has to be
 * built again.
 */
namespace Tamberlyn.Game;

/// <summary>The card of one achievement, with its reward: locked, ready to claim or claimed.</summary>
static class AchievementView
{
    public static readonly Vector2 Size = new(504, 136);

    const float TextLeft = 112, RewardWidth = 124;

    public static void Build(Transform list, AchievementDescription achievement, bool isCompleted, Action onClaim)
    {
        var theme = Theme.Current;
        var isClaimed = AchievementRewardsData.IsClaimed(achievement.Id);
        var card = Ui.SlicedImage(list, isCompleted && !isClaimed ? "slotSelected" : "textField", achievement.Id).Transform;
        var image = Ui.Icon(card, achievement.Image, 80);
        image.Rect.Pin(new(0, 0.5f), new(18, 0), new(80));
        if (!isCompleted)
        {
            image.Color = new Color(0.6f, 0.6f, 0.6f, 0.4f);
            Ui.Icon(image.Transform, theme.Sprite("lock"), 40).Rect.Pin(new(0.5f), default, new(40));
        }
        // 504 - 112 - 124 - 24 leaves 256 for the title and the description.
        var textWidth = Size.X - TextLeft - RewardWidth - 24;
        var title = MenuFrame.AddCaption(card, alignment: TextAnchor.MiddleLeft);
        (title.Value, title.Color) = (achievement.Title, isCompleted ? theme.gold : theme.text);
        title.Rect.Pin(new(0, 0.5f), new(TextLeft, 22), new(textWidth, 40));
        var description = Ui.Hint(card, achievement.Description);
        (description.Alignment, description.AutoSize) = (TextAnchor.UpperLeft, true);
        description.Rect.Pin(new(0, 0.5f), new(TextLeft, -30), new(textWidth, 60));

        var rewardArea = Ui.Rect(card, "Reward").Pin(new(1, 0.5f), new(-16, 0), new(RewardWidth, 64));
        if (isClaimed)
        {
            var check = Ui.Icon(rewardArea, theme.Sprite("check"), 56);
            check.Rect.Pin(new(0.5f), default, new(56));
            check.Color = theme.green;
            return;
        }
        // Until the achievement is completed there is no button, and the reward is laid straight
        // into the area: the player sees it but has nothing to press.
        var button = isCompleted ? Ui.Button(rewardArea, "", onClaim, ButtonKind.Primary).Named($"Claim_{achievement.Id}") : null;
        button?.Rect.Fill(0);
        var reward = CurrencyViewEntry.Build(button?.Content ?? rewardArea, iconSize: 36);
        reward.Rect.Fill(0);
        reward.SetData(AchievementRewardsData.Instance.GetReward(achievement.Id));
    }
}
