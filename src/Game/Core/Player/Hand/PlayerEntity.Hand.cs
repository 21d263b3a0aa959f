namespace Tamberlyn.Game;

/// <summary>Changes of what the player holds, and what follows from them.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The float of the player's cast fishing line, if any.</summary>
    public BobblerRenderingHelper? bobber;

    /// <summary>The armor that a held shield adds.</summary>
    public int itemInHandDefence;

    (BaseData? Data, bool IsEnchanted) lastQuickbarHand;

    public PlayerHand hand => field ??= new(this) { Rebuilt = OnHandRebuilt };

    public Transform? firstPersonHandHolder { get => hand.FirstPersonHolder; set => hand.FirstPersonHolder = value!; }
    public Transform? thirdPersonHandHolder { get => hand.ThirdPersonHolder; set => hand.ThirdPersonHolder = value!; }
    public SceneObject? holdGO => hand.Model;
    internal SceneObject? firstPersonHoldGO => hand.FirstPersonModel;
    public FishingRodRenderingHelper? HeldLine => hand.Line;
    BaseData? _objectInHandsData => hand.Data;

    /// <summary>What the player holds. The id is 0 for an empty hand.</summary>
    public (int Id, bool IsEnchanted) Hand => (hand.Data?.GetID() ?? 0, hand.IsEnchanted);

    /// <summary>Changes what the local player holds and tells the other peers. Forced, the models change at once instead of later in the frame.</summary>
    public void SetObjectInHand(BaseData? data, bool isEnchanted, bool isForced = false)
    {
        if (!IsMine || !hand.TrySet(data, isEnchanted))
            return;
        itemInHandDefence = data is ItemArmorsData { armorType: ItemArmorsData.ArmorType.Shield } shield ? shield.defence : 0;
        UpdateArmor();
        NetworkManager.SendHandPlayerEvent(Hand.Id, isEnchanted);
        CancelCharge();
        ResetInteractAnimations();
        interaction = Interaction.None;
        if (isForced)
            RefreshObjectInHands();
    }

    /// <summary>Changes what another player holds. An unknown id empties the hand.</summary>
    public void SetClientObjectInHand(int id, bool isEnchanted) => hand.TrySet(id == 0 ? null : NetworkManager.GetDataById(id), isEnchanted);

    public void SetHandObjectVisible(bool state) => hand.SetVisible(state);

    void RefreshObjectInHands() => hand.Refresh();

    /// <summary>Local player only, once per frame.</summary>
    void UpdateHand()
    {
        var current = (HandData, IsEnchanted: HandSlot is SlotItem { enchantment: > 0 });
        if (current != lastQuickbarHand)
            SetObjectInHand(current.HandData, current.IsEnchanted);
        lastQuickbarHand = current;
        if (IsLightBlockInHands(out var blockId))
            UpdateCurrentLightedChunk(true, blockId);
        else
            UpdatePreviousLightedChunk();
    }

    void OnHandRebuilt()
    {
        recordedLight = null;
        animator.hands.OrNull()?.Play("equip", layer: 1);
    }
}
