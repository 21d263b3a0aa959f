namespace Tamberlyn.Game;

/// <summary>The block or item that other players see in this player's hand.</summary>
public sealed partial class PlayerEntity
{
    static readonly Vector3 HeldOffset = new(0, -0.28f, 0.18f);

    /// <summary>The model in the hand of a remote player; null if the hand is empty.</summary>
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
        Destroy(holdGO);
        holdGO = null;
        if (Hand.Id == 0 || NetworkManager.GetDataById(Hand.Id) is not { } data || model?.Get<Figure>()?.FindBone("RightHand") is not { } bone)
            return;
        holdGO = SlotModel.Build(data, bone);
        holdGO.Transform.LocalPosition = HeldOffset;
        holdGO.Transform.LocalRotation = Angles.FromEuler(0, -90, 0);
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
}
