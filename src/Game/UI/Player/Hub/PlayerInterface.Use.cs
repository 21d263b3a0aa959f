namespace Tamberlyn.Game;

/// <summary>
/// The use button: one click eats, drinks or fills the held item, which otherwise takes a long press. With a mouse it mainly shows which button to hold.
/// </summary>
public sealed partial class PlayerInterface
{
    /// <summary>Longer than a use and the pause before it. It ends a hold that is refused, such as eating with a full stomach.</summary>
    const float MaxHoldSeconds = 2.5f;

    HudButton useInteractableButton = null!;
    BaseData? previewedData;
    Ray? holdRay;
    float holdEndTime;

    public void SetUsePreview(BaseData? data)
    {
        if (data != previewedData)
            StopSimulateHoldAction();
        previewedData = data;
        var icons = GameDataBase.Instance.icons;
        var icon = data switch
        {
            ItemData { itemEmptyData: not null } => IsAimingAtWater() ? icons.fillWaterIcon : null,
            ItemFoodData { hunger: >= 1 } => icons.eatFoodIcon,
            ItemFoodData { thirst: >= 1 } or ItemPotionData => icons.drinkWaterIcon,
            // On a touch screen it is drawn with a finger on the target. An enchanted spear can't be thrown, but a bow without arrows says what it needs.
            ItemRangedData weapon when !isTouch && (weapon.ammo[^1] != weapon || LocalPlayer.Instance?.Actions.FindAmmo() is not null) => data.GetIcon(),
            _ => null,
        };
        // There, the mouse button does something else. A touch on this button uses the item all the same.
        ShowUseButton(icon is null || !isTouch && IsAimingAtOperable() ? null : icon);
        useInteractableButton.ShowKey(isHeld: data != ItemDataBase.Instance?.bucketEmpty);
    }

    /// <summary>Repeats the hold action along the current aim until the item has been used.</summary>
    public void UseSelectedItemAsHoldAction()
    {
        // A shot needs an aim and a release.
        if (previewedData is not ItemRangedData)
            (holdRay, holdEndTime) = (Camera.Main?.CenterRay, Time.Now + MaxHoldSeconds);
    }

    public void StopSimulateHoldAction()
    {
        if (holdRay is null)
            return;
        holdRay = null;
        LocalPlayer.Instance?.Actions.ResetInteractAnimations();
    }

    static bool IsAimingAtOperable() => LocalPlayer.Instance?.Actions is { } actions && Camera.Main is { } camera && WorldEntity.IsGameReady
        && PlayerActions.IsOperable(actions.GetUseInfo(camera.CenterRay));

    static bool IsAimingAtWater() => LocalPlayer.Instance?.Actions is { } actions && Camera.Main is { } camera && WorldEntity.IsGameReady
        && actions.FindFillCell(actions.GetHitInfo(camera.CenterRay)) is { } cell && BlockProvider.Get(cell) == BlockDataBase.WaterID;

    void AddUseButton()
    {
        useInteractableButton = AddButton(HudButtonId.Use, "eatFood", static texts => texts.use, Keys.Instance.use, UseSelectedItemAsHoldAction);
        useInteractableButton.IsKeyPolled = false;
    }

    void UpdateUseButton()
    {
        if (previewedData is ItemData)
            SetUsePreview(previewedData);
        if (holdRay is not { } ray)
            return;
        if (Time.Now >= holdEndTime || InputLock.Player.IsLocked)
            StopSimulateHoldAction();
        else
            LocalPlayer.Instance?.Actions.ActionHoldClick(ray);
    }

    void ShowUseButton(Sprite? icon)
    {
        useInteractableButton.SceneObject.SetActive(icon is not null);
        useInteractableButton.Icon.Sprite = icon;
    }
}
