/*
 * Carries out what a click on a cell asks for: buying packs, pets and buildings, and bringing pets
 * and vehicles into the world. BuyItem picks the route by product type, while cells of owned pets
 * and of vehicles call the spawn methods directly. Packs and pets run the owner's callback from
 * here, once the player has answered, because Init sets up their buttons without it. For a
 * building the button runs the callback itself.
 */
namespace Tamberlyn.Game;

public sealed partial class InGameShopMenuEntry
{
    public void BuyItem(BaseGameProductData product)
    {
        // The order matters. Scene and price are checked before the type, and a pack that fits is
        // confirmed before one that doesn't is caught by the next test. That second pack goes to
        // BuyPack without a question, since BuyAsItem will only report the lack of space.
        if (SceneUtil.IsLobbyScene())
            YesNoDialogView.Show(CanvasUtil.GetCanvasTransform()!, static texts => texts.warning, static texts => texts.startGameItemMenuDialog,
                static () => MainMenu.Instance?.OnClickPlay());
        else if (!product.CanBuy())
            CurrencyManager.CantBuy(product.currency, product.GetTitleText());
        else if (product is ItemProductData pack && LocalPlayer.Instance?.IsHaveEnoughSpaceInInventory(pack.slotList) == true)
            PurchaseQuestion.Ask(pack, () => BuyPack(pack));
        else if (product is ItemProductData tooLarge)
            BuyPack(tooLarge);
        else if (product is BuildingProductData building)
            BuyAsBuilding(building);
        else if (product is PetProductData pet)
            PurchaseQuestion.Ask(pet, () => BuyPet(pet));
    }

    void BuyPet(PetProductData pet)
    {
        // A failed payment ends here, so no pet appears and the shop stays open.
        if (!PurchaseManager.TryBuy(pet))
            return;
        Spawn(pet);
        onClickAction?.Invoke();
    }

    void BuyPack(ItemProductData pack)
    {
        BuyAsItem(pack);
        onClickAction?.Invoke();
    }

    static void BuyAsItem(ItemProductData pack)
    {
        if (LocalPlayer.Instance is not { } player || CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        // Tested again although BuyItem has done so: the inventory may have changed while the
        // question was open, and packs that don't fit arrive here on purpose to get the message.
        if (!player.IsHaveEnoughSpaceInInventory(pack.slotList))
        {
            AudioManager.Instance.PlaySoundError();
            DialogView.Show(canvas, static texts => texts.warning, static texts => texts.packNoSpace);
            PurchaseManager.LogPurchase(pack);
        }
        else if (WorldPurchase.TryBuy(pack, player))
            DialogView.Show(canvas, static texts => texts.dialogPurchaseSuccessTitle, static texts => texts.dialogPurchaseSuccessItemDescription).SetImage(pack.icon);
    }

    /// <summary>The price is taken when the player confirms the position.</summary>
    static void BuyAsBuilding(BuildingProductData building) => BuildingPlacement.TryBegin(building, tryPay: () => WorldPurchase.TryBuy(building));

    /// <summary>
    /// Makes up to six searches and takes the first place found: ahead of the player at rises of 0,
    /// 1 and 2, then at the feet with the same rises. A vehicle 4 units long is tried 4 / 2 + 2 = 4
    /// units ahead, which leaves 2 units between its near end and the player's position.
    /// </summary>
    static void SpawnVehicle(VehicleProductData vehicle)
    {
        const int SearchSteps = 10, MaxRise = 2, Distance = 2;
        if (LocalPlayer.Instance is not { } player)
            return;
        var (feet, rotation) = (player.Entity.Transform.Position, VehicleEntity.GetSpawnRotation(player.Entity));
        // In view of the player, if there is room.
        foreach (var start in (ReadOnlySpan<Vector3>)[feet + player.Entity.Transform.Forward * (vehicle.bounds.Z / 2 + Distance), feet])
            // Uneven ground rarely has enough room at the level of the feet.
            for (var rise = 0; rise <= MaxRise; rise++)
                if (VehicleEntity.TryFindPlaceToSpawn(start + Vector3.UnitY * rise, vehicle.bounds, rotation, out var position, SearchSteps))
                {
                    player.SpawnVehicle(vehicle, position);
                    return;
                }
        AudioManager.Instance.PlaySoundError();
        player.playerInterface.privateMessageView.SendPrivateMessage(LocalizationManager.GetLocalizeData().vehicleNoRoom);
    }

    static void Spawn(PetProductData pet)
    {
        // Without a creature or a local player nothing happens.
        if (pet.creature is { } creature)
            LocalPlayer.Instance?.SpawnPet(creature.id, creature.title);
    }
}
