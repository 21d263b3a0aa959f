namespace Tamberlyn.Game;

/// <summary>What the player holds.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>For weapons without a range of their own.</summary>
    const float DefaultWeaponRange = 2;

    internal const float BareHandHitDelay = 0.3f;

    /// <summary>The float of the player's cast fishing line, if any.</summary>
    public BobblerRenderingHelper? bobber;

    public PlayerHand hand => field ??= new(this) { Rebuilt = OnHandRebuilt };

    public Transform? thirdPersonHandHolder { get => hand.ThirdPersonHolder; set => hand.ThirdPersonHolder = value!; }
    public SceneObject? holdGO => hand.Model;
    public FishingRodRenderingHelper? HeldLine => hand.Line;
    internal bool IsHoldingRod => hand.IsHoldingRod;

    /// <summary>The reach, including an area attack, of what the other peers see in the player's hand.</summary>
    internal float VisibleReach => GetReach(hand.Data) + (hand.Data is ItemWeaponData weapon ? weapon.hitRadius : 0);

    /// <summary>Changes what another player holds. An unknown id empties the hand.</summary>
    public void SetClientObjectInHand(int id, bool isEnchanted) => hand.TrySet(id == 0 ? null : NetworkManager.GetDataById(id), isEnchanted);

    public void SetHandObjectVisible(bool state)
    {
        hand.SetVisible(state);
        Local?.firstPersonHand.SetVisible(state);
    }

    internal void RefreshObjectInHands() => hand.Refresh();

    internal float GetReach(BaseData? held) => held switch
    {
        ItemWeaponData weapon => weapon.hitRange == 0 ? DefaultWeaponRange : weapon.hitRange,
        ItemData item when item == ItemDataBase.Instance?.rod => configData.dragging.maxRange,
        _ => configData.attackDistance,
    };

    /// <summary>Seconds between two hits. Ammunition has no delay of its own.</summary>
    internal static float GetHitDelay(BaseData? held) => held switch { ItemToolsData tool => tool.hitDelay, ItemWeaponData { hitDelay: > 0 } weapon => weapon.hitDelay, _ => BareHandHitDelay };

    internal float GetHitForce(BaseData? held) => held is ItemWeaponData weapon ? weapon.hitForce : configData.defaultKickForce;

    void OnHandRebuilt()
    {
        recordedLight = null;
        Local?.firstPersonHand.Rebuild();
    }
}
