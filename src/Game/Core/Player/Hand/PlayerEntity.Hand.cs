namespace Tamberlyn.Game;

/// <summary>
/// The block or item in the player's hand. The local player has a model for each view, because the body also casts a shadow and
/// appears in portraits while the view is first person.
/// </summary>
public sealed partial class PlayerEntity
{
    public Transform? firstPersonHandHolder;
    public Transform? thirdPersonHandHolder;

    /// <summary>The model in the figure's hand; null if the hand is empty.</summary>
    public SceneObject? holdGO;

    /// <summary>The float of the player's cast fishing line, if any.</summary>
    public BobblerRenderingHelper? bobber;

    /// <summary>The armor that a held shield adds.</summary>
    public int itemInHandDefence;

    /// <summary>The model in the first-person hand. Local player only.</summary>
    internal SceneObject? firstPersonHoldGO;

    BaseData? _objectInHandsData;
    bool _isItemInHandsEnchanted;
    bool isHeldModelOutdated;
    bool isHandObjectVisible = true;
    (BaseData? Data, bool IsEnchanted) lastQuickbarHand;
    FishingRodRenderingHelper? heldLine;
    HeldPoses.Entry? heldPoses;
    FirstPersonArm? firstPersonArm;

    /// <summary>What the player holds. The id is 0 for an empty hand.</summary>
    public (int Id, bool IsEnchanted) Hand => (_objectInHandsData?.GetID() ?? 0, _isItemInHandsEnchanted);

    /// <summary>The line of the held rod; null without one.</summary>
    public FishingRodRenderingHelper? HeldLine
    {
        get
        {
            RefreshObjectInHands();
            return heldLine.OrNull();
        }
    }

    /// <summary>
    /// Changes what the local player holds and tells the other peers. Unless it is forced, the model follows later in the frame,
    /// so that a burst of changes builds only one.
    /// </summary>
    public void SetObjectInHand(BaseData? data, bool isEnchanted, bool isForced = false)
    {
        if (!IsMine || !TrySetHand(data, isEnchanted))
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
    public void SetClientObjectInHand(int id, bool isEnchanted) => TrySetHand(id == 0 ? null : NetworkManager.GetDataById(id), isEnchanted);

    public void SetHandObjectVisible(bool state)
    {
        isHandObjectVisible = state;
        holdGO.OrNull()?.SetActive(state);
        firstPersonHoldGO.OrNull()?.SetActive(state);
    }

    bool TrySetHand(BaseData? data, bool isEnchanted)
    {
        if ((data, isEnchanted) == (_objectInHandsData, _isItemInHandsEnchanted))
            return false;
        (_objectInHandsData, _isItemInHandsEnchanted, isHeldModelOutdated) = (data, isEnchanted, true);
        return true;
    }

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

    void RefreshObjectInHands()
    {
        if (!isHeldModelOutdated || !WorldEntity.IsGameReady)
            return;
        (isHeldModelOutdated, recordedLight) = (false, null);
        Destroy(holdGO);
        Destroy(firstPersonHoldGO);
        Destroy(heldLine.OrNull()?.SceneObject);
        (holdGO, firstPersonHoldGO, heldLine) = (null, null, null);
        firstPersonArm?.SetOffset(default);
        animator.hands.OrNull()?.Play("equip", layer: 1);
        if (_objectInHandsData is not { } data)
            return;
        heldPoses = HeldPoses.Get(data);
        holdGO = BuildHeldModel(data, thirdPersonHandHolder!, isFirstPerson: false);
        if (IsMine)
            firstPersonHoldGO = BuildHeldModel(data, firstPersonHandHolder!, isFirstPerson: true);
        if (IsHoldingRod)
            heldLine = new SceneObject("Line", Transform).Add<FishingRodRenderingHelper>();
        SetHandObjectVisible(isHandObjectVisible);
    }

    SceneObject BuildHeldModel(BaseData data, Transform holder, bool isFirstPerson)
    {
        var held = HeldModel.Build(data, _isItemInHandsEnchanted, holder, isFirstPerson);
        held.Get<TorchInHandsHelper>()?.Init(this);
        return held;
    }

    /// <summary>Attaches the fishing line to the rod that is on screen.</summary>
    void UpdateHeldLine()
    {
        if (!heldLine.Exists())
            return;
        if (!IsMine || is3DCameraActive)
        {
            heldLine.Transform.Position = HeldModel.GetTip(holdGO!).Position;
            return;
        }
        // The hands have a camera of their own, with another field of view.
        var tip = camera!.Transform.InverseTransformPoint(HeldModel.GetTip(firstPersonHoldGO!).Position);
        var zoom = MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2) / MathF.Tan(handsCamera!.FieldOfView * Angles.ToRadians / 2);
        heldLine.Transform.Position = camera.Transform.TransformPoint(tip * new Vector3(zoom, zoom, 1));
    }

    /// <summary>Moves the first-person weapon between its rest pose (0) and its drawn pose (1).</summary>
    void SetDrawProgress(float progress, Vector3 offset)
    {
        if (!firstPersonHoldGO.Exists() || heldPoses is not { drawn: { } drawn, first: var rest })
            return;
        firstPersonHoldGO.Transform.LocalPosition = Vector3.Lerp(rest.position, drawn.position, progress) + offset;
        firstPersonArm?.SetOffset(firstPersonHoldGO.Transform.LocalPosition - rest.position);
        firstPersonHoldGO.Transform.LocalRotation = Quaternion.Slerp(Angles.FromEuler(rest.rotation), Angles.FromEuler(drawn.rotation), progress);
    }
}
