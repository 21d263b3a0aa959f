namespace Tamberlyn.Game;

public enum StorageType { Inventory, Quickbar, Equipment }

/// <summary>
/// One slot on screen. A cell that has an <see cref="inventory"/> reads and writes that container's slot directly, so the two cannot disagree.
/// A cell without one, such as a catalogue entry or a recipe, keeps the slot itself.
/// </summary>
public sealed partial class SlotEntry : Component
{
    static readonly Gradient durabilityColor = new((0, new Color(0.9f, 0.25f, 0.2f)), (0.5f, new Color(0.95f, 0.8f, 0.25f)), (1, new Color(0.4f, 0.85f, 0.3f)));
    static readonly Color EmptyTint = new(0.84f, 0.84f, 0.88f);
    static readonly Color PlaceholderTint = new(0.7f, 0.8f, 1, 0.4f);

    static SlotEntry? _Selected;

    public Image backgroundImage = null!;
    public Image iconImage = null!;
    public Text countText = null!;
    public Text enchantmentText = null!;
    public SceneObject durabilityGO = null!;
    public Image durabilityFill = null!;
    public Button button = null!;

    public StorageType storageType;
    public Inventory? inventory;

    /// <summary>The index in <see cref="inventory"/>, also in a filtered list.</summary>
    public int index;

    /// <summary>What a click with the right button does.</summary>
    public Action? onRightClick;

    Sprite? placeholder;
    Slot ownSlot = new();
    bool isHighlighted;

    /// <summary>The cell of a move's first click, which is highlighted.</summary>
    public static SlotEntry? Selected
    {
        get => _Selected.OrNull();
        set
        {
            Selected?.SetSpriteActive(false);
            _Selected = value;
            value?.SetSpriteActive(true);
        }
    }

    /// <summary>Never null: an empty cell has a slot without data.</summary>
    public Slot slot => inventory is null ? ownSlot : inventory.SlotArray[index];

    /// <summary>Stores the slot in the cell's container, if it has one, and shows it.</summary>
    public void SetSlot(Slot? content)
    {
        content ??= new Slot();
        if (inventory is null)
            ownSlot = content;
        else if (slot != content)
            inventory.Update(content, index);
        Redraw();
    }

    /// <summary>Shows a slot of a container.</summary>
    public void Bind(Inventory container, int slotIndex)
    {
        (inventory, index) = (container, slotIndex);
        Redraw();
    }

    /// <summary>Shows a slot that belongs to no container.</summary>
    public void Detach(Slot content)
    {
        inventory = null;
        SetSlot(content);
    }

    /// <summary>Sets the icon that is shown faintly while the cell is empty.</summary>
    public void SetPlaceholder(Sprite? sprite)
    {
        placeholder = sprite;
        SetIcon();
    }

    public void Redraw()
    {
        SetIcon();
        SetCount();
        SetDurability();
        enchantmentText.Value = slot is SlotItem { baseData: not null, enchantment: >= 1 } item ? $"+{item.enchantment}" : "";
        SetSpriteActive(isHighlighted);
    }

    public void SetSpriteActive(bool value)
    {
        isHighlighted = value;
        backgroundImage.Sprite = Theme.Current.Sprite(value ? "slotSelected" : "slot");
        backgroundImage.Color = value || slot.baseData is not null ? Color.White : EmptyTint;
    }

    protected override void OnDestroy()
    {
        if (_Selected == this)
            _Selected = null;
    }

    void SetIcon()
    {
        var icon = slot.baseData?.GetIcon();
        iconImage.Sprite = icon ?? placeholder;
        iconImage.Color = icon is null ? PlaceholderTint : Color.White;
        iconImage.Enabled = iconImage.Sprite is not null;
    }

    void SetCount() => countText.Value = slot is { baseData: { } data, count: not 0 } && data.GetMaxDurability() == 0 ? $"{slot.count}" : "";

    void SetDurability()
    {
        var maxDurability = slot.baseData?.GetMaxDurability() ?? 0;
        var isShown = maxDurability != 0 && WorldEntity.Instance is not { modeData.noDurability: true } && PlayerEntity.Instance is not { isGodMode: true };
        durabilityGO.SetActive(isShown);
        if (!isShown)
            return;
        if (slot is not SlotItem item)
        {
            // Stored without raising Changed: the contents are the same, and a redraw must not start another.
            ownSlot = item = new SlotItem(slot);
            inventory?.SlotArray[index] = item;
        }
        var fraction = Math.Clamp((float)item.durability / maxDurability, 0, 1);
        durabilityFill.FillAmount = fraction;
        durabilityFill.Color = durabilityColor.Evaluate(fraction);
    }
}
