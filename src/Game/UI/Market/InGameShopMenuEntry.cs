/*
 * Lays out one product cell and decides what a click on it does. Build creates the widgets once,
 * then Init fills them for a product and chooses between spawning, building by hand and buying.
 * SetAction gives the button and the whole cell the same handler, which runs the action and then,
 * if asked to, the owner's callback. OverrideCalls has to come after Init, because Init sets the
 * listeners anew.
 */
namespace Tamberlyn.Game;

/// <summary>A cell of the in-world shop and the building shop. It buys, spawns or builds its product.</summary>
public sealed partial class InGameShopMenuEntry : Component
{
    public const float Height = 364;

    /// <summary>In characters.</summary>
    const int MaxContentLength = 90;
    /// <summary>
    /// Upper limit of the description, measured from the bottom of the cell; the image takes the
    /// space above it.
    /// </summary>
    const float TextTop = 168;

    /// <summary>Item packs list their contents.</summary>
    const float PackTextTop = 210;

    /// <summary>The action button, and the whole cell; both do the same.</summary>
    public Button button = null!, view = null!;
    public Button infoIcon = null!;
    public Text descriptionText = null!, additionalText = null!;
    public ProductImage iconImage = null!;

    /// <summary>The owner's callback, run after the cell's action.</summary>
    public Action? onClickAction;

    CurrencyViewEntry price = null!;

    public static InGameShopMenuEntry Build(Transform list)
    {
        var view = MenuFrame.AddCell(list, nameof(InGameShopMenuEntry));
        view.IsNavigable = false;
        var entry = view.SceneObject.Add<InGameShopMenuEntry>();
        entry.view = view;
        entry.iconImage = ProductImage.Build(view.Transform);
        entry.descriptionText = Ui.Label(view.Transform, size: Theme.Current.smallSize, alignment: TextAnchor.UpperCenter);
        entry.descriptionText.AutoSize = true;
        entry.additionalText = MenuFrame.AddCaption(view.Transform, Theme.Current.smallSize, TextAnchor.MiddleLeft);
        entry.additionalText.Color = Theme.Current.gold;
        entry.additionalText.Rect.Pin(new(0, 1), new(18, -12), new(160, 34));
        entry.infoIcon = Ui.IconButton(view.Transform, "info");
        entry.infoIcon.Rect.Pin(Vector2.One, new(-12), new(56));
        entry.button = Ui.Button(view.Transform, "", kind: ButtonKind.Primary);
        MenuFrame.DockBottom(entry.button.Rect, 12, 60, margin: 12);
        entry.price = CurrencyViewEntry.Build(entry.button.Content!);
        return entry;
    }

    /// <param name="special">Buildings are sold for their price even if they can be built by hand.</param>
    public void Init(BaseGameProductData product, Action? onClickAction, bool special = false)
    {
        this.onClickAction = onClickAction;
        (SceneObject.Name, button.SceneObject.Name, infoIcon.SceneObject.Name) = (product.id, $"{product.id}_action", $"{product.id}_info");
        iconImage.SetSprite(product.icon);
        iconImage.Tint = Color.White;
        var textTop = product is ItemProductData ? PackTextTop : TextTop;
        // The button fills 12 to 72 from the bottom, the text 74 to textTop - 2, and the image
        // starts at textTop + 4. With 168 the text ends at 166 and the image starts at 172; a
        // pack's 210 moves these to 208 and 214, so longer text costs image height.
        iconImage.Rect.Fill(8, textTop + 4, 8, 8);
        MenuFrame.DockBottom(descriptionText.Rect, 74, textTop - 76, margin: 14);
        // Hidden for every product first; InitManualBuilding shows both again.
        infoIcon.Hide();
        additionalText.Hide();
        descriptionText.Localize(_ => $"<size=26><b>{product.GetTitleText()}</b></size>\n<color=#C4CDE0>{GetDescription(product)}</color>");
        // A pet that isn't owned yet fails the first case and falls to the default, where it is
        // sold. Vehicles are spawned without a purchase. A building that can be made by hand
        // reaches the default only when special is set.
        switch (product)
        {
            case PetProductData pet when pet.IsPurchased():
                SetAction(static texts => texts.spawn, () => Spawn(pet));
                break;
            case VehicleProductData vehicle:
                SetAction(static texts => texts.spawn, () => SpawnVehicle(vehicle));
                break;
            case BuildingProductData { canBeBuildAsManual: true } building when !special:
                InitManualBuilding(building);
                break;
            default:
                // What is bought at once is confirmed first, and then closes the shop.
                SetAction(static _ => "", () => BuyItem(product), closesOwner: product is BuildingProductData);
                // Has to follow SetAction, which hides the price view.
                price.SetData(product.currency);
                break;
        }
    }

    /// <summary>Replaces what the cell's buttons do.</summary>
    public void OverrideCalls(Action action)
    {
        // Replaces the handlers from SetAction as well, so the owner's callback no longer runs
        // unless the new action calls it.
        foreach (var target in (Button[])[button, view, infoIcon])
            SetListener(target, action);
    }

    /// <summary>Of an item pack, its contents: a click buys it.</summary>
    static string GetDescription(BaseGameProductData product)
    {
        if (product is not ItemProductData pack)
            return product.GetDescriptionText();
        var text = "";
        foreach (var (i, slot) in pack.slotList.Index())
        {
            var title = slot.count > 1 ? $"{slot.baseData?.GetTranslatedTitle()} ×{slot.count}" : $"{slot.baseData?.GetTranslatedTitle()}";
            // The limit counts the text so far plus the next title, without the separator. With 80
            // characters written and a title of 12, 92 exceeds 90; if that is index 4 of 7 slots,
            // the text ends in "+3", which includes the slot just refused. The first title is
            // exempt, so a long one still appears whole.
            if (i > 0 && text.Length + title.Length > MaxContentLength)
                return $"{text}, +{pack.slotList.Length - i}";
            text += i > 0 ? $", {title}" : title;
        }
        return text;
    }

    static void SetListener(Button target, Action action)
    {
        // Clearing first keeps one handler per button; otherwise setting up a cell again would
        // make a single click run the old action too.
        target.OnClick.RemoveAllListeners();
        target.OnClick.AddListener(action);
    }

    void InitManualBuilding(BuildingProductData building)
    {
        infoIcon.Show();
        // Shows the building's details and then closes the shop through the owner's callback.
        SetListener(infoIcon, () =>
        {
            ManualBuildingCardView.Instance?.ShowBuildingInfo(building);
            onClickAction?.Invoke();
        });
        additionalText.Localize(texts => string.Format(texts.experienceAmount, building.expOnBuild)).Show();
        // Locked only if the level is too low and the world's mode has noCreative set. Level 3
        // against a required 5 locks the cell in such a world and leaves it buildable in others.
        // Without a player the comparison with null is false, so the cell stays unlocked.
        if (PlayerEntity.Instance?.GetLevel() < building.requiredLevel && WorldEntity.Instance is { modeData.noCreative: true })
        {
            iconImage.Tint = new Color(0.5f, 0.5f, 0.5f);
            // The owner isn't called, so the shop stays open when the restriction is shown.
            SetAction(static _ => "", () => ManualBuildingCardView.Instance?.ShowLevelRestriction(building), closesOwner: false);
            // The kind and the price view are changed after SetAction, which resets the one to
            // Primary and hides the other. The price view then serves as the lock label, with an
            // icon and the required level in place of a cost.
            Ui.SetKind(button, ButtonKind.Special);
            price.icon.Sprite = GameDataBase.Instance.icons.lockedIcon;
            price.text.Value = string.Format(LocalizationManager.GetLocalizeData().level, building.requiredLevel);
            price.Show();
        }
        else
            SetAction(static texts => texts.build, () => ManualBuildingCardView.Instance?.Build(building));
    }

    void SetAction(TextSource caption, Action action, bool closesOwner = true)
    {
        price.Hide();
        Ui.SetKind(button, ButtonKind.Primary);
        button.Caption().Localize(caption);
        SetListener(button, Run);
        SetListener(view, Run);

        // The action runs before the callback, which is read from the field at the time of the
        // click.
        void Run()
        {
            action();
            if (closesOwner)
                onClickAction?.Invoke();
        }
    }
}
