namespace Tamberlyn.Game;

/// <summary>Offers a crate of items for a video, in a world.</summary>
public sealed partial class RewardVideoPackDialog : PopupWindow
{
    const string EventName = "resources_reward_dialog";

    static readonly VideoOffer offer = new("reward_pack_dialog", "RewardVideoPackDialog", EventName);

    public static RewardVideoPackDialog Show(ItemProductData pack)
    {
        AnalyticsManager.LogEvent($"open_{EventName}");
        var dialog = Open<RewardVideoPackDialog>(null, static texts => texts.dialogTitleStarterPack, width: 760);
        dialog.AddDescription(static texts => texts.videoRewardDescription);
        RewardImage.Build(dialog.Content, pack.icon, 280);
        var items = dialog.AddRow("Items", spacing: 6);
        foreach (var (index, slot) in pack.slotList.Index())
            SlotEntry.Build(items, Math.Min(88, 660f / pack.slotList.Length)).Named($"PackSlot{index}").SetSlot(slot);
        GameUi.Hint(dialog.Content, _ => pack.GetDescriptionText()).Alignment = TextAnchor.MiddleCenter;
        AddVideoButton(dialog.AddRow("Buttons"), "Watch", static texts => texts.free,
            () => DailyVideoLimit.StarterPack.RunIfAvailable(() => offer.Watch(() => GivePack(pack), onOpen: dialog.Close)));
        return dialog;
    }

    /// <summary>Gives the local player the whole pack, for which the video has been watched. What does not fit lies on the ground.</summary>
    public static void GivePack(ItemProductData pack)
    {
        if (LocalPlayer.Instance is not { } player)
            return;
        AudioManager.Instance.PlaySoundSuccess();
        player.AddToInventory(pack.CopySlots());
        // A crash before the save takes the items back.
        WorldEntity.Instance?.Saver.RunWhenSaved(DailyVideoLimit.StarterPack.CountReward);
    }
}
