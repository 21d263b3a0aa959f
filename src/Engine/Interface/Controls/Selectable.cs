using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Base class of controls. Tracks and displays the hovered, pressed, focused and disabled states.</summary>
public abstract class Selectable : UiComponent, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IFocus
{
    bool interactable = true;
    int pointersOver;
    bool isPressed;
    bool isFocused;
    bool hasPressedOffset;
    Sprite? normalSprite;
    FocusRing? ring;

    /// <summary>If false, the control looks disabled and accepts no input.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            UpdateVisualState();
        }
    }

    /// <summary>True if this control and all its parent groups are interactable.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!interactable)
                return false;
            for (var ancestor = Rect; ancestor is not null; ancestor = ancestor.Parent as RectTransform)
            {
                if (ancestor.Group is not { } group)
                    continue;
                if (!group.Interactable)
                    return false;
                if (group.IgnoresParents)
                    break;
            }
            return true;
        }
    }

    /// <summary>The graphic whose tint and sprite show the state.</summary>
    public Graphic? TargetGraphic { get; set { field = value; UpdateVisualState(instant: true); } }

    /// <summary>Moved by the style's offset while the control is pressed.</summary>
    public RectTransform? Content { get; set; }

    public ControlStyle Style { get; set { field = value; UpdateVisualState(instant: true); } } = ControlStyle.Default;

    /// <summary>Whether Tab and the arrow keys can move focus to this control.</summary>
    public bool IsNavigable { get; set; } = true;

    public bool IsHovered => pointersOver > 0;

    /// <summary>Whether an outline is drawn around the control while it has focus.</summary>
    private protected virtual bool HasFocusRing => true;

    /// <summary>True if no other UI covers the control. In a scroll view it may be scrolled out of sight, so the view is tested instead.</summary>
    internal bool IsUncovered
    {
        get
        {
            var target = SceneObject.GetInParents<ScrollView>()?.Rect ?? Rect;
            var hits = EventSystem.RaycastAll(target.ScreenCenter);
            return hits.Count > 0 && hits[0].Rect.IsSelfOrDescendantOf(target);
        }
    }

    /// <summary>Raised when the player clicks any button, toggle or dropdown, with the pointer or a key.</summary>
    public static event Action? AnyClicked;

    private protected static void RaiseClicked() => SafeEvent.Raise(AnyClicked);

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        pointersOver++;
        UpdateVisualState();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        pointersOver = Math.Max(pointersOver - 1, 0);
        UpdateVisualState();
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.Button != 0)
            return;
        isPressed = true;
        UpdateVisualState();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        isPressed = false;
        UpdateVisualState();
    }

    public virtual void OnFocus()
    {
        isFocused = true;
        if (HasFocusRing)
            ring = FocusRing.Create(Rect);
        SceneObject.GetInParents<ScrollView>()?.ScrollIntoView(Rect);
        UpdateVisualState();
    }

    public virtual void OnFocusLost()
    {
        isFocused = false;
        EngineObject.Destroy(ring.OrNull()?.SceneObject);
        ring = null;
        UpdateVisualState();
    }

    protected override void OnEnable() => UpdateVisualState(instant: true);

    protected override void OnDisable()
    {
        pointersOver = 0;
        isPressed = false;
        if (isFocused)
            OnFocusLost();
        UpdateVisualState();
    }

    internal void UpdateVisualState(bool instant = false)
    {
        if (!TargetGraphic.Exists())
            return;
        var isUsable = IsInteractable;
        var (tint, sprite) = !isUsable ? (Style.Disabled, Style.DisabledSprite)
            : isPressed ? (Style.Pressed, Style.PressedSprite)
            : isFocused ? (Style.Focused, Style.FocusedSprite)
            : IsHovered ? (Style.Hovered, Style.HoveredSprite)
            : (Style.Normal, null);
        TintFades.Start(TargetGraphic, tint, instant ? 0 : Style.FadeSeconds);
        if (TargetGraphic is Image image)
            SetStateSprite(image, sprite);
        ApplyPressedOffset(isPressed && isUsable);
    }

    void SetStateSprite(Image image, Sprite? sprite)
    {
        // A sprite that other code assigned in the meantime becomes the normal sprite.
        if (!IsStateSprite(image.Sprite))
            normalSprite = image.Sprite;
        image.Sprite = sprite ?? normalSprite;
    }

    bool IsStateSprite(Sprite? sprite) => sprite is not null
        && (sprite == Style.HoveredSprite || sprite == Style.PressedSprite || sprite == Style.FocusedSprite || sprite == Style.DisabledSprite);

    void ApplyPressedOffset(bool pressed)
    {
        if (hasPressedOffset == pressed || Content is null || Style.PressedOffset == Vector2.Zero)
            return;
        hasPressedOffset = pressed;
        Content.AnchoredPosition += pressed ? Style.PressedOffset : -Style.PressedOffset;
    }
}
