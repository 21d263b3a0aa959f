/*
 * Draws one product of the character menu and keeps its price or equipped mark current. Build
 * assembles the cell and wires its click to Select; Init has to follow, because GetData and
 * UpdateState read the product that it stores. A selection goes through the menu, which clears the
 * former cell, and the menu calls UpdateState again after a look has changed.
 */
namespace Tamberlyn.Game;

/// <summary>A cell of the <see cref="CharacterMenu"/>: a look's icon with its price or its equipped mark.</summary>
public sealed class CharacterEntry : Component
{
    public static readonly Vector2 Size = new(198, 198);

    /// <summary>Indexed by <see cref="CharacterProductData.ClothesRarity"/>.</summary>
    static readonly Color[] rarityColors = [Color.Clear, new(0.35f, 0.66f, 1), new(0.72f, 0.45f, 1), new(1, 0.72f, 0.25f), new(1, 0.4f, 0.5f)];

    public Image iconImage = null!;
    public Image colorBackgroundImage = null!;
    public Text stateText = null!;
    public CurrencyViewEntry currencyView = null!;

    Image selectionFrame = null!;
    CharacterMenu menu = null!;
    CharacterProductData _data = null!;

    /// <summary>
    /// The enum's value is the index, so a new rarity needs a color at the same place in the table,
    /// or this throws.
    /// </summary>
    public static Color GetRarityColor(CharacterProductData product) => rarityColors[(int)product.clothesRarity];

    public static CharacterEntry Build(Transform list, CharacterMenu menu)
    {
        var button = MenuFrame.AddCell(list, nameof(CharacterEntry));
        var entry = button.SceneObject.Add<CharacterEntry>();
        entry.menu = menu;
        button.OnClick.AddListener(entry.Select);
        entry.selectionFrame = Ui.SlicedImage(button.Transform, "slotSelected");
        entry.colorBackgroundImage = Ui.Image(button.Transform, null);
        entry.colorBackgroundImage.Rect.Fill(6);
        entry.iconImage = Ui.Image(button.Transform, null);
        entry.iconImage.PreserveAspect = true;
        entry.iconImage.Rect.Fill(14, 46, 14, 12);
        entry.stateText = MenuFrame.AddCaption(button.Transform, Theme.Current.smallSize + 2).Localize(static texts => texts.equipped);
        entry.stateText.Color = Theme.Current.gold;
        MenuFrame.DockBottom(entry.stateText.Rect, 8, 38);
        entry.currencyView = CurrencyViewEntry.Build(button.Transform, iconSize: 36);
        MenuFrame.DockBottom(entry.currencyView.Rect, 8, 38);
        return entry;
    }

    public CharacterProductData GetData() => _data;

    public void Init(CharacterProductData data)
    {
        _data = data;
        SceneObject.Name = data.id;
        iconImage.Sprite = data.icon;
        var rarity = GetRarityColor(data);
        // Scales the color's own alpha: 1 becomes 0.22, while Color.Clear stays at 0 and gives no
        // tint.
        colorBackgroundImage.Color = rarity.WithAlpha(rarity.A * 0.22f);
        UnSelect();
        UpdateState();
    }

    public void UpdateState()
    {
        var isUsed = _data.IsUsed();
        stateText.SceneObject.SetActive(isUsed);
        // A product in use shows the mark, an owned one that is not in use shows neither, and any
        // other shows its price.
        if (isUsed || _data.IsUnlock())
            currencyView.Hide();
        else
            currencyView.SetData(_data.currency);
    }

    public void Select()
    {
        // The menu goes first because it unselects the previous cell. If that is this same cell,
        // showing the frame earlier would leave it hidden.
        menu.SelectEntry(this);
        selectionFrame.Show();
    }

    public void UnSelect() => selectionFrame.Hide();
}
