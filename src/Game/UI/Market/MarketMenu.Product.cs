/*
 * Fills the market's product page and decides what its one button does. OpenItemMenu writes the
 * texts, the picture and a row of related products, then UpdateButton picks the button's caption
 * and action from the product's state: used, owned, coming soon or for sale. A purchase goes
 * through PurchaseQuestion and then PurchaseManager, while the action for an owned product depends
 * on its type. Actions that change the state while the page stays open call UpdateButton again,
 * since the button keeps the action it was last given.
 */
namespace Tamberlyn.Game;

/// <summary>The product page. Its button buys the product, and then does what the product is for.</summary>
public sealed partial class MarketMenu
{
    /// <summary>
    /// ShowPage changes the page but not _activeMarketCategory, so the back button still knows
    /// which list to return to.
    /// </summary>
    public void OpenItemMenu(BaseGameProductData product)
    {
        ShowPage(MarketMenuEnum.ItemMenu);
        titleText.Localize(_ => product.GetTitleText());
        productTitle.Localize(_ => product.GetTitleText());
        // The parentheses matter: without them the add-on's note would be appended only to the
        // fallback text, not to a real description.
        productDescription.Localize(texts => (product.GetDescriptionText() is { Length: > 0 } text ? text : texts.noDescription)
            + (product is AddonProductData addon && DescribeEffect(addon, texts) is { } effect ? $"\n\n{effect}" : ""));
        productImage.SetSprite(product.icon);
        UpdateButton(product);

        IEnumerable<BaseGameProductData> sameKind = product switch
        {
            WorldProductData => Content.worldsItemDataList,
            TextureProductData => Content.textureProductDataList,
            AddonProductData => Content.addonDataList,
            BuildingProductData => Content.buildingsItemDataList,
            _ => [],
        };
        // The column count is also the number of picks, so the related products fill one row: five
        // for a building, four otherwise, or fewer if the kind has too few others.
        var columns = product is BuildingProductData ? 5 : 4;
        relatedFlexibleGridLayout.gridLayoutGroup.Columns = relatedFlexibleGridLayout.columnCount = columns;
        relatedFlexibleGridLayout.Flex();
        FillList(relatedFlexibleGridLayout.Transform, PickRandom(sameKind.Where(other => other != product), columns));
    }

    /// <summary>
    /// Static, and looks up the menu at the time of the call, because CreateWorld may run it only
    /// after the lobby has loaded. It hides the market directly, so OnCloseWindow isn't raised.
    /// </summary>
    static void OpenTemplateView(WorldProductData world)
    {
        Existing?.Hide();
        WorldMenu.Instance.Open();
        WorldMenu.Instance.ShowTemplateListMenu();
        WorldMenu.Instance.ShowTemplatePreviewMenu(world);
    }

    /// <summary>
    /// The first match wins: a product in use shows as used although it may be unlocked too, and
    /// "coming soon" counts only while the product isn't owned.
    /// </summary>
    void UpdateButton(BaseGameProductData product)
    {
        if (product.IsUsed())
            SetButton(static texts => texts.used, null);
        else if (product.IsUnlock())
            SetUnlockedButton(product);
        else if (product.IsComingSoon())
            SetButton(static texts => texts.soon, null);
        else
        {
            // SetButton hides the currency view, so the price has to be set after it.
            SetButton(static _ => "", () => Buy(product));
            productCurrencyView.SetData(product.currency);
        }
    }

    /// <summary>
    /// An owned product of a type without a case here gets a disabled button.
    /// </summary>
    void SetUnlockedButton(BaseGameProductData product)
    {
        switch (product)
        {
            case WorldProductData world: SetButton(static texts => texts.create, () => CreateWorld(world)); break;
            case TextureProductData pack: SetButton(static texts => texts.use, () => UseTexturePack(pack)); break;
            case BuildingProductData building: SetButton(static texts => texts.build, () => TryBuildConstruction(building)); break;
            case AddonProductData addon: SetButton(texts => AddonManager.AddonEnabled(addon.id) ? texts.turnOff : texts.turnOn, () => SwitchAddon(addon)); break;
            default: SetButton(static texts => texts.purchased, null); break;
        }
    }

    /// <param name="onClick">Null disables the button.</param>
    void SetButton(TextSource status, Action? onClick)
    {
        productCurrencyView.Hide();
        MenuFrame.SetAction(productButton, status, onClick);
    }

    /// <summary>
    /// The callback runs once the player has agreed, or at once if the product is free. If TryBuy
    /// fails, the button keeps its price. OnPurchased skips the product page, so the update has to
    /// happen here.
    /// </summary>
    void Buy(BaseGameProductData product) => PurchaseQuestion.Ask(product, () =>
    {
        if (PurchaseManager.TryBuy(product))
            UpdateButton(product);
    });

    void UseTexturePack(TextureProductData pack)
    {
        pack.Use();
        DialogView.Show(Transform.Parent!, static texts => texts.dialogSuccessTitle, static texts => texts.dialogAppliedSuccessTextureDescription);
        UpdateButton(pack);
        AudioManager.Instance.PlaySoundSuccess();
    }

    void SwitchAddon(AddonProductData addon)
    {
        AddonManager.TurnAddon(addon.id);
        UpdateButton(addon);
        // Only an add-on with definitions has an effect to explain, and the same condition keeps
        // DescribeEffect from returning null, which the "!" relies on. After switching off, the
        // note is addonAppliesLater.
        if (SceneUtil.IsWorldScene() && addon.Definitions.Any())
            DialogView.Show(Transform.Parent!, _ => addon.GetTitleText(), texts => AddonManager.AddonEnabled(addon.id) ? DescribeEffect(addon, texts)! : texts.addonAppliesLater);
    }

    /// <summary>When an add-on begins to work, if that isn't at once, as for vehicles and buildings.</summary>
    static string? DescribeEffect(AddonProductData addon, LocalizationData texts)
    {
        // Null tells OpenItemMenu to append nothing to the description.
        if (!addon.Definitions.Any())
            return null;
        // Without recipes, it adds nothing to a survival world in which the player has already played.
        return addon.CraftData.Length == 0 ? texts.addonForNewWorlds : texts.addonAppliesLater;
    }

    void CreateWorld(WorldProductData world)
    {
        if (SceneUtil.IsLobbyScene())
            OpenTemplateView(world);
        else if (SceneUtil.IsWorldScene())
            Confirm(static texts => texts.leaveWorldToCreateNewWorldDialog, () =>
            {
                // The world menu can open only when the lobby is there, so the request waits for
                // its load event. If ExitWorld returns false, nothing is left waiting.
                if (PauseMenu.ExitWorld())
                    LobbyScene.LobbySceneLoaded += () => OpenTemplateView(world);
            });
    }

    /// <summary>The building is already paid for.</summary>
    void TryBuildConstruction(BuildingProductData building)
    {
        // There is no world to build in from the lobby, so agreeing starts the game instead of the
        // placement.
        if (SceneUtil.IsLobbyScene())
            Confirm(static texts => texts.startGameBuildingMenuDialog, static () => MainMenu.Instance?.OnClickPlay());
        else if (BuildingPlacement.TryBegin(building, tryPay: null))
        {
            // The market and the pause menu make way only once placement has begun; if TryBegin
            // returns false, both stay as they were.
            Close();
            PauseMenu.Instance?.SetActive(false);
        }
    }

    /// <summary>Closes the market before <paramref name="onYes"/> runs.</summary>
    void Confirm(TextSource question, Action onYes) => YesNoDialogView.Show(Transform.Parent!, static texts => texts.warning, question, () =>
    {
        Close();
        onYes();
    });
}
