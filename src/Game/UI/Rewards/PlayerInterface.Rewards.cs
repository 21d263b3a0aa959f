using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The rewards that a world offers: the timed reward, the starter pack and the bonus on the death screen.</summary>
public sealed partial class PlayerInterface
{
    /// <summary>How long a player is left alone after the tutorial.</summary>
    const float StarterPackDelaySeconds = 300;

    static readonly VideoOffer deathOffer = new("death_dialog", "DeathView", RewardVideoDialog.EventName);

    /// <summary>From then on, the button of the starter pack has a frame until it is clicked.</summary>
    float starterPackOfferTime = float.PositiveInfinity;

    public void OfferStarterPackLater() => starterPackOfferTime = Time.Now + StarterPackDelaySeconds;

    void AddRewards(PlayerEntity player)
    {
        var timeReward = AddButton(HudButtonId.TimeReward, "gold", static texts => texts.timeReward, null, TimeRewardDialog.ShowDialog);
        HudButton? bonus = null;
        Button? deathBonus = null;
        if (GameDataBase.Instance.resourcesItemDataList is [var pack, ..])
        {
            bonus = AddButton(HudButtonId.BonusPack, "gift", static texts => texts.dialogTitleStarterPack, null, () =>
            {
                starterPackOfferTime = float.PositiveInfinity;
                RewardVideoPackDialog.Show(pack);
            });
            AttentionMark.AddTo(bonus.SceneObject, () => Time.Now >= starterPackOfferTime);
            // The death screen stays open behind the video, for a player who closes it early.
            deathBonus = deathView.AddBonusButton(pack.icon, () => DailyVideoLimit.StarterPack.RunIfAvailable(() => deathOffer.Watch(() =>
            {
                RewardVideoPackDialog.GivePack(pack);
                deathView.Respawn();
            })));
        }
        StartRoutine(UpdateButtons());

        IEnumerator UpdateButtons()
        {
            var interval = Wait.UnscaledSeconds(1);
            while (player.Exists())
            {
                timeReward.SceneObject.SetActive(TimeRewardManager.IsTimeForReward);
                var isPackOffered = !DailyVideoLimit.StarterPack.IsReached;
                bonus?.SceneObject.SetActive(!player.IsCreativePlay && isPackOffered);
                deathBonus?.SceneObject.SetActive(isPackOffered);
                yield return interval;
            }
        }
    }
}
