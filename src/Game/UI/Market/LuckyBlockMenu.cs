/*
 * Runs the lucky box window from click to reward. OnClickRoll checks that a roll is possible and
 * paid for by a video or keys, Roll has LuckyBlockManager draw the reward, and the strip then
 * plays the scroll towards it. When the strip stops, its callback completes the roll and shows the
 * dialog. Meanwhile OnFrame keeps the buttons locked and the countdown current.
 */
using static Tamberlyn.Game.LuckyBlockManager;

namespace Tamberlyn.Game;

/// <summary>The lucky box window: a common roll for a video, and rare and epic rolls for keys.</summary>
public sealed partial class LuckyBlockMenu : Component
{
    static readonly VideoOffer videoOffer = new("reward_lucky_block", "LuckyBlockMenu", "lucky_box_dialog");

    public Button commonRollButton = null!, rareRollButton = null!, epicRollButton = null!;
    public LuckyBlockStrip strip = null!;

    /// <summary>The stage of the 3D box, which is outside the canvas.</summary>
    SceneObject luckyBoxRender = null!;
    Animator boxAnimator = null!;
    /// <summary>
    /// Starts below any real value, as waits are clamped to 0, so the first frame always sets the
    /// caption.
    /// </summary>
    int shownWaitSeconds = -1;

    static LuckyBlockManager Box => LuckyBlockManager.Instance;

    public static bool IsCommonFree() => TimeManager.LuckyBox.IsNewRewardAvailable();

    public void Show() => MenuFrame.Open(this);

    protected override void OnEnable()
    {
        luckyBoxRender.SetActive(true);
        AnalyticsManager.LogEvent("open_lucky_box_dialog");
    }

    protected override void OnDisable()
    {
        // When the scene is torn down the stage may be destroyed before this window.
        luckyBoxRender.OrNull()?.SetActive(false);
        // Not when the whole scene is going: then the next roll or start grants the reward.
        if (!SceneObject.ActiveSelf)
            strip.Finish();
    }

    protected override void OnDestroy() => Destroy(luckyBoxRender);

    protected override void OnFrame()
    {
        // Rounded up, so the countdown reaches 0 only when the wait is over: 75.2 seconds give 76,
        // shown as 1:16.
        var waitSeconds = (int)Math.Max(Math.Ceiling(TimeManager.LuckyBox.GetCurrentTimeDifference().TotalSeconds), 0);
        rareRollButton.Interactable = epicRollButton.Interactable = !strip.IsRolling;
        commonRollButton.Interactable = !strip.IsRolling && IsCommonFree();
        // The caption is localized anew only when the displayed second changes, not on each frame.
        if (waitSeconds == shownWaitSeconds)
            return;
        shownWaitSeconds = waitSeconds;
        commonRollButton.Caption().Localize(texts => waitSeconds > 0 ? $"{waitSeconds / 60}:{waitSeconds % 60:00}" : texts.free);
    }

    void OnClickRoll(RollType type)
    {
        if (strip.IsRolling)
            return;
        // Comes before the video and the payment, so the player gives nothing for an empty box.
        if (Box.GetCandidates(type).Count == 0)
            DialogView.Show(Transform.Parent!, static texts => texts.luckyBox, static texts => texts.luckyBoxEmpty);
        else if (type == RollType.Common)
            videoOffer.Watch(() => Roll(RollType.Common));
        else if (CurrencyManager.CanBuy(Box.GetCost(type)))
        {
            AudioManager.Instance.PlaySound(GameDataBase.Instance.currencyKeysSound);
            Roll(type);
        }
        else
        {
            CurrencyView.OnClickKeys();
            CurrencyManager.CantBuy(Box.GetCost(type));
        }
    }

    void Roll(RollType type)
    {
        if (Box.StartRolling(type) is not { } reward)
            return;
        boxAnimator.SetBool("IsRolling", true);
        // The callback also runs when the window is closed in mid-roll, because OnDisable finishes
        // the strip; the reward is then completed and shown at once.
        strip.StartRoll(reward, stopped: () =>
        {
            Box.OnRollCompleted();
            boxAnimator.SetBool("IsRolling", false);
            boxAnimator.SetTrigger("Open");
            AudioManager.Instance.PlaySoundPurchase();
            LuckyBlockDialog.ShowReward(Transform.Parent!, reward);
        });
    }
}
