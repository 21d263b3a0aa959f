/*
 * Shows completed and open achievements as a grid of cards under a header with totals. Show sets
 * Services, List and Status before it calls Load, which needs them; Load runs Request and passes
 * the answer to Fill. A claim, for one card or for all, changes AchievementRewardsData and then
 * calls Fill again with the same answer, without a new request.
 */
namespace Tamberlyn.Game;

/// <summary>Lists the achievements, and lets the player claim the gold of each completed one.</summary>
public sealed class AchievementsMenuService : GameServicesWindow
{
    const float ClaimAllWidth = 260;

    Button claimAll = null!;

    public static void Show(Transform parent, IGameServices services)
    {
        var menu = Open<AchievementsMenuService>(parent, static texts => texts.achievements, MenuFrame.FullSize.X, MenuFrame.FullSize.Y);
        var header = Ui.Row(menu.Content, name: "Header").Rect.SetLayoutSize(height: Theme.Current.controlHeight).Stretch(height: 0);
        menu.Status = Ui.Label(header).Named("Summary");
        menu.Status.Rect.Stretch();
        menu.claimAll = GameUi.Button(header, "ClaimAll", static texts => texts.claimAll, kind: ButtonKind.Primary);
        menu.claimAll.Rect.SetLayoutSize(width: ClaimAllWidth);
        menu.claimAll.Hide();
        CurrencyView.Build(header);
        (menu.Services, menu.List) = (services, Ui.ScrollGrid(menu.Content, AchievementView.Size, columns: 3, spacing: 10).Content);
        menu.Load(menu.Request, menu.Fill).Forget();
    }

    async Task<(IReadOnlyList<string> Completed, IReadOnlyList<AchievementDescription> Descriptions)> Request()
    {
        // Both requests are started before either is awaited, so the wait is that of the slower
        // one, not the sum.
        var (completed, descriptions) = (Services.LoadCompletedAchievements(), Services.LoadAchievementDescriptions());
        return (await completed, await descriptions);
    }

    void Fill((IReadOnlyList<string> Completed, IReadOnlyList<AchievementDescription> Descriptions) answer)
    {
        var (completed, descriptions) = answer;
        // Load has emptied the list before the first fill, but a refill after a claim still finds
        // the old cards.
        MenuFrame.Clear(List);
        foreach (var description in descriptions)
            AchievementView.Build(List, description, completed.Contains(description.Id), onClaim: () => Claim([description.Id]));
        // The button for all appears from two unclaimed rewards on; a single one has the button on
        // its card.
        var waiting = completed.Where(static id => !AchievementRewardsData.IsClaimed(id)).ToArray();
        claimAll.SceneObject.SetActive(waiting.Length > 1);
        // Fill runs again after each claim; without this the button would keep earlier listeners,
        // whose ids may have been claimed since.
        claimAll.OnClick.RemoveAllListeners();
        claimAll.OnClick.AddListener(() => Claim(waiting));
        var completedCount = descriptions.Count(description => completed.Contains(description.Id));
        var claimedCount = descriptions.Count(static description => AchievementRewardsData.IsClaimed(description.Id));
        Status.Localize(texts => $"<b>{texts.completed} {completedCount}/{descriptions.Count}</b>      {texts.claimed} {claimedCount}/{descriptions.Count}");

        void Claim(string[] ids)
        {
            foreach (var id in ids)
                AchievementRewardsData.Instance.ClaimReward(id);
            SocialManager.UpdateWaitingRewards(completed);
            Fill(answer);
        }
    }
}
