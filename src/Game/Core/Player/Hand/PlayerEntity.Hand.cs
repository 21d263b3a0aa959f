namespace Tamberlyn.Game;

/// <summary>The block or item in the player's hand.</summary>
public sealed partial class PlayerEntity
{
    // Tools are flat, with the handle at the lower left; these poses put the handle into the fist.
    static readonly HeldPose firstPersonTool = new(new(-0.05f, 0.24f, 0.05f), new(0, -128, 22), 1.15f);
    static readonly HeldPose firstPersonItem = new(new(0.02f, 0.11f, 0), new(0, 10, 0), 0.55f);
    static readonly HeldPose firstPersonBlock = new(new(0, 0.15f, 0.02f), new(-8, -12, 0), 0.85f);
    static readonly HeldPose thirdPersonTool = new(new(0.04f, -0.02f, 0.25f), new(0, -78, -45), 1.3f);
    static readonly HeldPose thirdPersonItem = new(new(0, -0.06f, 0.12f), new(52, 0, 0), 0.7f);
    static readonly HeldPose thirdPersonBlock = new(new(0, -0.06f, 0.13f), new(52, 0, 0), 0.9f);

    public Transform? firstPersonHandHolder;
    public Transform? thirdPersonHandHolder;

    /// <summary>The model in the first-person hand. Local player only.</summary>
    SceneObject? firstPersonHoldGO;

    /// <summary>The model in the figure's hand; null if the hand is empty.</summary>
    public SceneObject? holdGO;

    /// <summary>The float of the player's cast fishing line, if any.</summary>
    public BobblerRenderingHelper? bobber;

    (int Id, bool IsEnchanted) shownHand;

    /// <summary>What the player holds. The id is 0 for an empty hand.</summary>
    public (int Id, bool IsEnchanted) Hand { get; private set; }

    public FishingRodRenderingHelper? HeldLine => holdGO.OrNull()?.Get<FishingRodRenderingHelper>();

    /// <summary>The model follows in the next frame, so a burst of changes builds only one.</summary>
    public void SetClientObjectInHand(int id, bool isEnchanted) => Hand = (id, isEnchanted);

    void UpdateHeldModel()
    {
        if (shownHand == Hand || !WorldEntity.IsGameReady)
            return;
        shownHand = Hand;
        recordedLight = -1;
        Destroy(holdGO);
        Destroy(firstPersonHoldGO);
        holdGO = firstPersonHoldGO = null;
        animator.hands.OrNull()?.Play("equip", layer: 1);
        if (Hand.Id == 0 || NetworkManager.GetDataById(Hand.Id) is not { } data)
            return;
        var isTool = data is ItemWeaponData or ItemToolsData or ItemRangedData || data == ItemDataBase.Instance?.rod;
        holdGO = BuildHeldModel(data, thirdPersonHandHolder!, isTool ? thirdPersonTool : data is ItemData ? thirdPersonItem : thirdPersonBlock);
        if (IsMine)
            firstPersonHoldGO = BuildHeldModel(data, firstPersonHandHolder!, isTool ? firstPersonTool : data is ItemData ? firstPersonItem : firstPersonBlock);
    }

    static SceneObject BuildHeldModel(BaseData data, Transform holder, HeldPose pose)
    {
        var held = SlotModel.Build(data, holder);
        (held.Transform.LocalPosition, held.Transform.LocalEuler) = (pose.Position, pose.Rotation);
        held.Transform.LocalScale *= pose.Scale;
        RenderLayers.SetLayer(held.Transform, holder.SceneObject.Layer);
        return held;
    }

    void SendHandIfChanged()
    {
        var slot = playerInterface.OrNull()?.quickbarView?.GetActiveEntry()?.slot;
        var current = (Id: slot?.baseData?.GetID() ?? 0, IsEnchanted: slot is SlotItem { enchantment: > 0 });
        if (current == Hand)
            return;
        Hand = current;
        NetworkManager.SendHandPlayerEvent(current.Id, current.IsEnchanted);
    }

    readonly record struct HeldPose(Vector3 Position, Vector3 Rotation, float Scale);
}
