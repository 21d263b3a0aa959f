/*
 * Runs the character menu: the chosen category decides which products fill the grid, and the
 * selected cell decides what the preview shows and what the button does. SelectMainCategory leads
 * to SetListView, for sounds directly and otherwise through a sub-category method, and SetListView
 * rebuilds the cells and selects the first. Cells report back through SelectEntry, which updates
 * the button and the preview. Selecting only tries a product on; equipping and unequipping change
 * the stored look, after which OnLookChanged refreshes preview, button and cells.
 */
namespace Tamberlyn.Game;

/// <summary>The window in which the player tries on, buys and equips looks and emotes, in the lobby and in a world.</summary>
public sealed partial class CharacterMenu : Singleton<CharacterMenu>
{
    /// <summary>
    /// These are also the indexes of the main tabs, and Show casts a product's ItemType to them, so
    /// the three orders must agree.
    /// </summary>
    public const int BodyCategory = 0, ClothesCategory = 1, AnimationCategory = 2, SoundCategory = 3;

    /// <summary>
    /// This and the three indexes below outlast closing, so the menu reopens on the tabs last used.
    /// Clothes start at 1, the shirts.
    /// </summary>
    public int mainCategoryIndex;
    public int bodyCategoryIndex;
    public int clothesCategoryIndex = 1;
    public int animationCategoryIndex;

    readonly List<CharacterEntry> _characterEntryList = [];
    /// <summary>
    /// Can still refer to a cell of an earlier list that SetListView has cleared, which is why
    /// SelectEntry reads it through OrNull.
    /// </summary>
    CharacterEntry? _selectedEntry;

    static GameDataBase Content => GameDataBase.Instance;

    public void Show()
    {
        MenuFrame.Open(this);
        nicknameText.Value = PlayerSaveUtil.GetPlayerNick();
        SelectMainCategory(mainCategoryIndex);
    }

    /// <summary>Opens the menu with a product selected.</summary>
    public void Show(CharacterProductData product)
    {
        Show();
        // This opens the sub-tab last used, which may not hold the product. The switch therefore
        // picks the right one before the product is searched for. Sounds have no sub-tabs and are
        // already listed at this point.
        SelectMainCategory((int)product.itemType);
        switch (product.itemType)
        {
            case CharacterProductData.ItemType.Body: SelectBodyCategory((int)product.bodyPart); break;
            case CharacterProductData.ItemType.Clothes: SelectClothesCategory((int)product.clothesType); break;
            case CharacterProductData.ItemType.Animation: SelectAnimationCategory((int)product.animationType); break;
        }
        SelectEntryByData(product);
    }

    public void OnBackPressed()
    {
        Close();
        AudioManager.Instance.PlaySoundClick();
    }

    /// <summary>Shows the stored look in the scene and to the other players, then fades out.</summary>
    public void Close()
    {
        ResetPlayerEntity();
        // Skipped when there is no player entity.
        PlayerEntity.Instance.OrNull()?.LPC_UpdatePlayerSkin();
        ViewFadeUtil.FadeHide(this, this.Hide);
    }

    public void SelectMainCategory(int index)
    {
        mainCategoryIndex = index;
        MenuFrame.SelectTab(mainCategoryToggles, index);
        // True for 0 to 2. Sounds, at 3, have no sub-categories, so the bar disappears.
        panelSubCategory.SetActive(index is >= BodyCategory and <= AnimationCategory);
        bodySubCategoryGroup.SetActive(index == BodyCategory);
        clothesSubCategoryGroup.SetActive(index == ClothesCategory);
        animationSubCategoryGroup.SetActive(index == AnimationCategory);
        ResetPlayerEntity();
        switch (index)
        {
            case BodyCategory: SelectBodyCategory(bodyCategoryIndex); break;
            case ClothesCategory: SelectClothesCategory(clothesCategoryIndex); break;
            case AnimationCategory: SelectAnimationCategory(animationCategoryIndex); break;
            case SoundCategory: SetListView(Content.soundList); break;
        }
    }

    /// <summary>
    /// The assignment inside the call remembers the tab for the next visit. The lists stand in tab
    /// order: index 2, for example, is the Hair tab and picks hairTextureList.
    /// </summary>
    public void SelectBodyCategory(int index) => SelectSubCategory(bodyCategoryToggles, bodyCategoryIndex = index,
        [Content.skinTextureList, Content.eyesTextureList, Content.hairTextureList, Content.hairColorsList]);

    public void SelectClothesCategory(int index) => SelectSubCategory(clothesCategoryToggles, clothesCategoryIndex = index,
        [Content.hatTextureList, Content.shirtTextureList, Content.pantsTextureList, Content.glovesTextureList, Content.shoesTextureList, Content.cloakTextureList]);

    public void SelectAnimationCategory(int index) => SelectSubCategory(animationCategoryToggles, animationCategoryIndex = index,
        [Content.danceAnimationList, Content.emotionsAnimationList, Content.gesturesAnimationList, Content.jokesAnimationList]);

    public RectTransform ListArea => scrollView.Rect;

    public CharacterEntry? GetEntry(int index) => _characterEntryList.Get(index);

    public CharacterEntry? GetSelectedEntry() => _selectedEntry;

    /// <summary>Selects the cell at that index of the current list.</summary>
    public void SelectEntry(int id) => _characterEntryList.Get(id)?.Select();

    /// <summary>Called by the cell that is being selected.</summary>
    public void SelectEntry(CharacterEntry entry)
    {
        // Runs before the new cell shows its frame, so that at most one frame is visible even when
        // a cell is selected twice.
        _selectedEntry.OrNull()?.UnSelect();
        _selectedEntry = entry;
        UpdateButton(entry.GetData());
        playerEntityPreview.PreviewRenderedModel(entry.GetData());
    }

    public void SelectEntryByData(CharacterProductData product)
    {
        // Searches only the list now shown. A product that is not in it leaves the selection
        // unchanged.
        if (_characterEntryList.Find(entry => entry.GetData() == product) is not { } found)
            return;
        found.Select();
        // The cells may have been created in this same call, so the layout has to be computed
        // before their positions can be used for scrolling.
        Canvas.ForceUpdate();
        scrollView.ScrollIntoView((RectTransform)found.Transform);
    }

    public void ScrollUp() => scrollView.VerticalPosition = 1;

    public void EquipItem(CharacterProductData product)
    {
        // Has to precede OnLookChanged, which reads the stored look and IsUsed.
        product.Use();
        OnLookChanged(product);
        AudioManager.Instance.PlaySound(Assets.Load<AudioClip>("Interface/equip"));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ViewFadeUtil.FadeShow(this);
        AnalyticsManager.LogEvent("open_character_menu");
    }

    void SelectSubCategory(Toggle[] tabs, int index, List<CharacterProductData>[] lists)
    {
        MenuFrame.SelectTab(tabs, index);
        // If Get finds no list for the index, the grid is empty.
        SetListView(lists.Get(index) ?? []);
    }

    void SetListView(List<CharacterProductData> products)
    {
        MenuFrame.Clear(scrollView.Content);
        _characterEntryList.Clear();
        foreach (var product in products)
        {
            var entry = CharacterEntry.Build(scrollView.Content, this);
            entry.Init(product);
            _characterEntryList.Add(entry);
        }
        SelectEntry(0);
        ScrollUp();
        // SelectEntry has just put the first product on the model. Resetting afterwards brings
        // back the stored look, so opening a category does not try anything on, although the first
        // cell is selected and the button belongs to it.
        ResetPlayerEntity();
    }

    void ResetPlayerEntity()
    {
        playerEntityPreview.ResetRendererModel();
        playerEntityPreview.PlayAnimation(nameof(PlayerEntity.ModelAnimation.Idle));
    }

    void UpdateListView() => _characterEntryList.ForEach(static entry => entry.UpdateState());

    void UpdateButton(CharacterProductData product)
    {
        productTitleText.Localize(_ => product.title.Get());
        productTitleText.Color = product.clothesRarity == CharacterProductData.ClothesRarity.Common ? Theme.Current.text : CharacterEntry.GetRarityColor(product);
        // Names the save slot that the product fills. A product that is the slot's default offers
        // no unequipping, since Unequip would only put it back.
        var key = PlayerSaveUtil.GetKeyItem(product);
        var isForSale = !product.IsUsed() && !product.IsUnlock();
        price.SceneObject.SetActive(isForSale);
        // The caption gets 0.6 of the width beside a price and the full width otherwise.
        button.Caption().Rect.Anchor(Vector2.Zero, new(isForSale ? CaptionShare : 1, 1));
        if (isForSale)
        {
            MenuFrame.SetAction(button, static texts => texts.buy, () => OnClickBuy(product));
            price.SetData(product.currency);
        }
        // Owned emotes are all available in the emote panel, so there is nothing to equip. A part of the body can only be replaced by another.
        else if (product.itemType == CharacterProductData.ItemType.Animation
            || product.IsUsed() && (product.itemType == CharacterProductData.ItemType.Body || product.id == PlayerSaveUtil.GetDefaultValueForKey(key)))
            MenuFrame.SetAction(button, static texts => texts.used, null);
        else if (product.IsUsed())
            MenuFrame.SetAction(button, static texts => texts.unequip, () => Unequip(product));
        else
            MenuFrame.SetAction(button, static texts => texts.use, () => EquipItem(product));
    }

    void OnClickBuy(CharacterProductData product) => PurchaseQuestion.Ask(product, () =>
    {
        // A refused purchase changes nothing here. A successful one equips the product at once,
        // and that also replaces the buy button and the price in the cell.
        if (PurchaseManager.TryBuy(product))
            EquipItem(product);
    });

    void Unequip(CharacterProductData product)
    {
        var key = PlayerSaveUtil.GetKeyItem(product);
        // Stores the slot's default instead of clearing the slot.
        PlayerSaveUtil.SetEquippedItem(key, PlayerSaveUtil.GetDefaultValueForKey(key));
        OnLookChanged(product);
    }

    void OnLookChanged(CharacterProductData product)
    {
        playerEntityPreview.ResetRendererModel();
        UpdateButton(product);
        // Covers the whole list, because equipping one product can take the mark from another
        // cell.
        UpdateListView();
    }
}
