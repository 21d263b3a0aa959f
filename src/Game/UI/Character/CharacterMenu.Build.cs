/*
 * Assembles the controls of the character menu and stores them in the fields that the menu's logic
 * works on. Build creates the frame and the main tabs, then BuildList adds the sub-tabs and the
 * product grid on the left, and BuildPreview adds the card with the model, the names and the
 * action button on the right. Tabs report only their index, so their order is tied to the category
 * constants and to the product lists in the Select methods.
 */
namespace Tamberlyn.Game;

public sealed partial class CharacterMenu
{
    /// <summary>
    /// Both the width of the card and the side of the square preview in it. The list's margin is
    /// derived from it too.
    /// </summary>
    const float PreviewSize = 500;

    /// <summary>The part of the button that its caption keeps when a price stands beside it.</summary>
    const float CaptionShare = 0.6f;

    public Button button = null!;
    public PlayerEntityPreview playerEntityPreview = null!;
    public Toggle[] mainCategoryToggles = [], bodyCategoryToggles = [], clothesCategoryToggles = [], animationCategoryToggles = [];

    SceneObject panelSubCategory = null!, bodySubCategoryGroup = null!, clothesSubCategoryGroup = null!, animationSubCategoryGroup = null!;
    ScrollView scrollView = null!;
    Text productTitleText = null!;
    Text nicknameText = null!;
    CurrencyViewEntry price = null!;

    /// <summary>Builds the menu, closed.</summary>
    public static CharacterMenu Build(Transform parent)
    {
        // The frame needs its callbacks before the component exists. The lambdas capture this
        // variable, not its value, so they work once the assignment below has run, and must not be
        // called before.
        CharacterMenu menu = null!;
        var frame = new MenuFrame(parent, nameof(CharacterMenu), static texts => texts.character, MenuFrame.FullSize, () => menu.Close(), () => menu.OnBackPressed());
        menu = frame.Root.Add<CharacterMenu>();
        // The position of a tab is the index that SelectMainCategory receives: 0 body, 1 clothes,
        // 2 animations, 3 sounds.
        menu.mainCategoryToggles = MenuFrame.AddTabs(frame.Header, menu.SelectMainCategory,
            ("Body", static texts => texts.body), ("Clothes", static texts => texts.clothes),
            ("Animations", static texts => texts.animations), ("Sounds", static texts => texts.sound));
        // Hidden rather than left out, so the toggle array keeps an entry for each category
        // constant.
        menu.mainCategoryToggles[SoundCategory].SceneObject.SetActive(Content.soundList.Count > 0);
        frame.AddCurrencyView();
        var body = Ui.Rect(frame.Content, "Body").Stretch();
        menu.BuildList(body);
        menu.BuildPreview(body);
        return menu;
    }

    void BuildList(RectTransform body)
    {
        var column = Ui.Column(body, spacing: 10);
        // Keeps 500 + 16 = 516 units free for the preview card, which leaves a gap of 16 beside
        // it.
        column.Rect.Fill(0, 0, PreviewSize + 16, 0);
        var bar = Ui.Rect(column.Transform, "SubCategories").SetLayoutSize(height: Theme.Current.controlHeight);
        // The three groups below share this bar. SelectMainCategory activates one at a time and
        // hides the whole bar for sounds.
        panelSubCategory = bar.SceneObject;
        (bodySubCategoryGroup, bodyCategoryToggles) = AddGroup(SelectBodyCategory,
            ("Skin", static texts => texts.skins), ("Eyes", static texts => texts.eyes), ("Hair", static texts => texts.hair), ("Color", static texts => texts.color));
        (clothesSubCategoryGroup, clothesCategoryToggles) = AddGroup(SelectClothesCategory,
            ("Hat", static texts => texts.hat), ("Shirt", static texts => texts.shirt), ("Pants", static texts => texts.pants),
            ("Gloves", static texts => texts.gloves), ("Shoes", static texts => texts.shoes), ("Cloak", static texts => texts.cloak));
        (animationSubCategoryGroup, animationCategoryToggles) = AddGroup(SelectAnimationCategory,
            ("Dances", static texts => texts.dances), ("Emotions", static texts => texts.emotions),
            ("Gestures", static texts => texts.gestures), ("Jokes", static texts => texts.jokes));
        // Five cells of 198 with four gaps of 7 between them are 1018 units wide.
        scrollView = Ui.ScrollGrid(column.Transform, CharacterEntry.Size, columns: 5, spacing: 7);

        (SceneObject, Toggle[]) AddGroup(Action<int> onSelect, params (string, TextSource)[] tabs)
        {
            var row = Ui.Row(bar, spacing: 6);
            var toggles = MenuFrame.AddTabs(row.Transform, onSelect, tabs);
            foreach (var toggle in toggles)
                toggle.Rect.SetLayoutSize(height: 54).Stretch(height: 0);
            row.Padding = new Padding(0, 30, 0, 0);
            return (row.SceneObject, toggles);
        }
    }

    void BuildPreview(RectTransform body)
    {
        // Both anchors lie on the right edge, so the offset of -PreviewSize makes a strip 500 wide
        // over the full height.
        var card = Ui.Slot(body, "Preview").Rect.Anchor(new(1, 0), Vector2.One);
        (card.OffsetMin, card.OffsetMax) = (new(-PreviewSize, 0), Vector2.Zero);
        playerEntityPreview = PlayerEntityPreview.Build(card, PreviewSize);
        ((RectTransform)playerEntityPreview.Transform).Pin(new(0.5f, 1), new(0, -70), new(PreviewSize));
        nicknameText = MenuFrame.AddCaption(card, Theme.Current.headingSize);
        // Markup in a nickname is shown as typed instead of being applied.
        nicknameText.RichText = false;
        nicknameText.Rect.Pin(new(0.5f, 1), new(0, -16), new(PreviewSize - 40, 56));
        productTitleText = MenuFrame.AddCaption(card, 30);
        MenuFrame.DockBottom(productTitleText.Rect, 108, 48, margin: 20);
        // The caption stays empty here; UpdateButton sets it together with the action whenever a
        // cell is selected.
        button = Ui.Button(card, "", kind: ButtonKind.Primary).Named("Action");
        MenuFrame.DockBottom(button.Rect, 22, 76, margin: 24);
        price = CurrencyViewEntry.Build(button.Transform);
        // Starts at 0.6 of the button's width, just where the caption ends while the product is
        // for sale.
        price.Rect.Fill().Anchor(new(CaptionShare, 0), Vector2.One);
    }
}
