namespace Tamberlyn.Game;

/// <summary>Takes what the player holds from the quickbar, and tells the other peers.</summary>
public sealed partial class LocalPlayer
{
    public Transform? firstPersonHandHolder;

    /// <summary>The armor that a held shield adds.</summary>
    int itemInHandDefence;

    (BaseData? Data, bool IsEnchanted) lastQuickbarHand;

    internal FirstPersonHand firstPersonHand => field ??= new(this);

    /// <summary>Changes what the player holds and tells the other peers. Forced, the models change at once instead of later in the frame.</summary>
    void SetObjectInHand(BaseData? data, bool isEnchanted, bool isForced = false)
    {
        if (!Entity.hand.TrySet(data, isEnchanted))
            return;
        itemInHandDefence = data is ItemArmorsData { armorType: ItemArmorsData.ArmorType.Shield } shield ? shield.defence : 0;
        UpdateArmor();
        NetworkManager.SendHandPlayerEvent(Entity.hand.Id, isEnchanted);
        Actions.CancelCharge();
        Actions.ResetInteractAnimations();
        Actions.interaction = PlayerActions.Interaction.None;
        if (isForced)
            Entity.RefreshObjectInHands();
    }

    /// <summary>Once per frame.</summary>
    void UpdateHand()
    {
        var current = (HandData, IsEnchanted: HandSlot is SlotItem { enchantment: > 0 });
        if (current != lastQuickbarHand)
            SetObjectInHand(current.HandData, current.IsEnchanted);
        lastQuickbarHand = current;
        if (IsLightBlockInHands(out var blockId))
            Entity.UpdateCurrentLightedChunk(true, blockId);
        else
            Entity.UpdatePreviousLightedChunk();
    }
}
