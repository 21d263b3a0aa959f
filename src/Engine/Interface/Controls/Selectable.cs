using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Base class of controls. Tracks and displays the hovered, pressed, focused and disabled states.</summary>
public abstract class Selectable : InterfaceComponent, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IFocus
{
    bool interactable = true;
    int pointersOver;
    bool isPressed;
    bool isFocused;
    bool isShifted;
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
            ShowState();
        }
    }

    /// <summary>True if this control and all its parent groups are interactable.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!interactable)
                return false;
            for (var place = Rect; place is not null; place = place.Parent as RectTransform)
            {
                if (place.Group is not { } group)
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
    public Graphic? TargetGraphic { get; set { field = value; ShowState(atOnce: true); } }

    /// <summary>Moved by the style's offset while the control is pressed.</summary>
    public RectTransform? Content { get; set; }

    public StateLook Look { get; set { field = value; ShowState(atOnce: true); } } = StateLook.Default;

    /// <summary>Whether Tab and the arrow keys can move focus to this control.</summary>
    public bool TakesKeyboard { get; set; } = true;

    public bool IsHovered => pointersOver > 0;

    public bool IsPressed => isPressed;

    /// <summary>Whether an outline is drawn around the control while it has focus.</summary>
    private protected virtual bool HasFocusRing => true;

    /// <summary>True if no other UI covers the control. In a scroll view it may be scrolled out of sight, so the view is tested instead.</summary>
    internal bool IsInFront
    {
        get
        {
            var shown = SceneObject.GetInParents<ScrollView>()?.Rect ?? Rect;
            var hits = EventSystem.RaycastAll(shown.ScreenCenter);
            return hits.Count > 0 && hits[0].Rect.IsBelow(shown);
        }
    }

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        pointersOver++;
        ShowState();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        pointersOver = Math.Max(pointersOver - 1, 0);
        ShowState();
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.Button != 0)
            return;
        isPressed = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        isPressed = false;
        ShowState();
    }

    public virtual void OnFocus()
    {
        isFocused = true;
        if (HasFocusRing)
            ring = FocusRing.Around(Rect);
        SceneObject.GetInParents<ScrollView>()?.Show(Rect);
        ShowState();
    }

    public virtual void OnFocusLost()
    {
        isFocused = false;
        EngineObject.Destroy(ring.OrNull()?.SceneObject);
        ring = null;
        ShowState();
    }

    protected override void OnEnable() => ShowState(atOnce: true);

    protected override void OnDisable()
    {
        pointersOver = 0;
        isPressed = false;
        if (isFocused)
            OnFocusLost();
        ShowState();
    }

    internal void ShowState(bool atOnce = false)
    {
        if (!TargetGraphic.Exists())
            return;
        var isUsable = IsInteractable;
        var (tint, sprite) = !isUsable ? (Look.Disabled, Look.DisabledSprite)
            : isPressed ? (Look.Pressed, Look.PressedSprite)
            : isFocused ? (Look.Focused, Look.FocusedSprite)
            : IsHovered ? (Look.Hovered, Look.HoveredSprite)
            : (Look.Normal, null);
        TintFades.Start(TargetGraphic, tint, atOnce ? 0 : Look.FadeSeconds);
        if (TargetGraphic is Image image)
            Show(image, sprite);
        Shift(isPressed && isUsable);
    }

    void Show(Image image, Sprite? sprite)
    {
        // A sprite that other code assigned in the meantime becomes the normal sprite.
        if (!IsStateSprite(image.Sprite))
            normalSprite = image.Sprite;
        image.Sprite = sprite ?? normalSprite;
    }

    bool IsStateSprite(Sprite? sprite) => sprite is not null
        && (sprite == Look.HoveredSprite || sprite == Look.PressedSprite || sprite == Look.FocusedSprite || sprite == Look.DisabledSprite);

    void Shift(bool isIn)
    {
        if (isShifted == isIn || Content is null || Look.PressedShift == Vector2.Zero)
            return;
        isShifted = isIn;
        Content.AnchoredPosition += isIn ? Look.PressedShift : -Look.PressedShift;
    }
}
