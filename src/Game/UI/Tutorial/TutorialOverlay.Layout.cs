/*
 * Builds the overlay's widgets once and places them around the current step's target. Build adds
 * the shades, frame, bubble, hand and skip buttons, then shows an empty step. FillBubble replaces
 * the bubble's contents when a step starts, while UpdateLayout runs then and on every late frame,
 * so that the widgets follow a control that moves, hides or appears. Positions are in the root's
 * units, measured from its bottom left corner with Y pointing up.
 */
namespace Tamberlyn.Game;

/// <summary>The shade, the frame and hand at the target, and the speech bubble.</summary>
public sealed partial class TutorialOverlay
{
    const float BubbleWidth = 800;
    const float PortraitSize = 120;
    const float HandSize = 96;
    const float FramePadding = 8;

    /// <summary>The center of a bubble without a target, as a fraction of the screen: clear of the crosshair and the toolbar.</summary>
    static readonly Vector2 defaultBubblePosition = new(0.5f, 0.76f);

    /// <summary>Left of, right of, below and above the open area.</summary>
    readonly RectTransform[] shades = new RectTransform[4];

    BackHandler backHandler = null!;
    Button skipButton = null!;
    Button settingsButton = null!;
    RectTransform frame = null!;
    RectTransform hand = null!;
    internal RectTransform bubble = null!;
    Text dialogText = null!;
    Transform bubbleControls = null!;
    /// <summary>
    /// Set only while the step has a Progress function, which UpdateLayout relies on when it calls
    /// that function.
    /// </summary>
    Image? progressFill;

    RectTransform Root => (RectTransform)Transform;

    /// <param name="onSkip">Runs when the player has confirmed skipping.</param>
    public static TutorialOverlay Build(Transform parent, Action onSkip)
    {
        var root = Ui.Rect(parent, nameof(TutorialOverlay));
        // Positions are computed from the left, so the root stays unmirrored; AddBubble turns
        // mirroring on again for the bubble.
        root.Mirrors = false;
        var overlay = root.SceneObject.Add<TutorialOverlay>();
        overlay.onSkip = onSkip;
        overlay.backHandler = root.SceneObject.Add<BackHandler>();
        overlay.backHandler.OnBack = overlay.Skip;
        for (var i = 0; i < overlay.shades.Length; i++)
        {
            var shade = Ui.Image(root, null, Theme.Current.backdrop.WithAlpha(0.45f), "Shade");
            shade.RaycastTarget = true;
            overlay.shades[i] = shade.Rect;
        }
        overlay.frame = (RectTransform)Highlightable.Build(root).Transform;
        overlay.AddBubble();
        overlay.hand = Ui.Icon(root, Theme.Current.Sprite("cursorHand"), HandSize).Named("TutorialHand").Rect.Anchor(Vector2.Zero, Vector2.Zero);
        // The fingertip.
        overlay.hand.Pivot = new(0.4f, 0.88f);
        overlay.AddSkipButton();
        // Must come last: showing a step, even an empty one, uses the back handler, the skip
        // button, the bubble and the shades.
        overlay.Clear();
        return overlay;
    }

    /// <summary>
    /// A reversed range gives size zero instead of a negative one. With a target that starts at X
    /// -20, the left shade would span 0 to -20 and gets width 0.
    /// </summary>
    static void SetBounds(RectTransform rect, Vector2 min, Vector2 max) => rect.Pin(Vector2.Zero, min, Vector2.Max(max - min, Vector2.Zero));

    void AddSkipButton()
    {
        skipButton = GameUi.Button(Transform, "SkipTutorial", static texts => texts.skipTutorial, Skip);
        skipButton.Rect.Pin(Vector2.UnitY, new(HudStyle.Margin, -10), new(300, 60));
        settingsButton = Ui.IconButton(Transform, "gear", OpenSettings).Named("TutorialSettings");
        settingsButton.Rect.Pin(Vector2.UnitY, new(HudStyle.Margin + 370, -10), new(60));
        skipButton.IsNavigable = settingsButton.IsNavigable = false;
        if (Keys.Instance.touchControls)
            return;
        // Anchored to the middle of the button's right edge by its own left edge, so it overlaps
        // the button by 12 units and hangs out to the right.
        var cap = HudStyle.KeyCap(skipButton.Transform, static _ => Keys.Instance.freeMouse.ShortName).Anchor(new(1, 0.5f), new(1, 0.5f));
        (cap.Pivot, cap.AnchoredPosition) = (new(0, 0.5f), new(-12, 0));
        cap.SceneObject.Get<LayoutElement>()!.IgnoreLayout = true;
    }

    void AddBubble()
    {
        var panel = Ui.SlicedImage(Transform, "buttonBlue");
        panel.Color = new Color(0.7f, 0.75f, 0.85f);
        panel.RaycastTarget = true;
        // The height follows the contents, and the centered pivot makes AnchoredPosition the
        // bubble's middle, which PlaceBeside counts on.
        bubble = panel.Rect.Pin(Vector2.Zero, default, new(BubbleWidth, 0)).FitContents();
        (bubble.Pivot, bubble.Mirrors) = (new(0.5f), true);
        var row = panel.SceneObject.Add<HorizontalLayout>();
        (row.Spacing, row.Padding, row.ChildAlignment) = (20, new Padding(26), TextAnchor.MiddleLeft);
        Ui.Icon(bubble, TutorialGuy.Portrait, PortraitSize);
        var column = Ui.Column(bubble, spacing: 14);
        // The 72 is the padding of 26 on both sides plus the spacing of 20, which leaves 608 for
        // the text.
        column.Rect.SetLayoutSize(width: BubbleWidth - PortraitSize - 72);
        dialogText = Ui.Label(column.Transform, size: 32);
        bubbleControls = Ui.Row(column.Transform, spacing: 10).Transform;
    }

    void FillBubble(TutorialStep shown)
    {
        bubble.SceneObject.Name = shown.Name;
        bubble.SceneObject.SetActive(shown.Text is not null);
        dialogText.Localize(shown.Text ?? (static _ => ""));
        MenuFrame.Clear(bubbleControls);
        foreach (var key in shown.Keys)
            HudStyle.KeyCap(bubbleControls, _ => key.DisplayName, scale: 1.7f);
        foreach (var (name, caption, onClick) in shown.Buttons)
        {
            var button = GameUi.Button(bubbleControls, name, caption, onClick, ButtonKind.Primary);
            button.Rect.Stretch(height: 0);
            button.Shortcut = shown.Buttons.Length == 1 ? Key.Enter : Key.None;
        }
        progressFill = shown.Progress is null ? null : Ui.ProgressBar(bubbleControls);
        (progressFill?.Transform.Parent as RectTransform)?.Stretch(height: 0);
        // An empty row would still take the column's spacing.
        bubbleControls.SceneObject.SetActive(shown.Keys.Length + shown.Buttons.Length > 0 || progressFill is not null);
    }

    void UpdateLayout()
    {
        if (step is null)
            return;
        if (target.OrNull() is not { SceneObject.ActiveInHierarchy: true })
            FindTarget();
        progressFill?.FillAmount = step.Progress!();
        // Without a target the bounds are zero. In a modal step with no open area, the right shade
        // then reaches from 0 to the full width, so the whole screen is shaded until the target
        // appears.
        var (min, max) = target is null ? default : GetBoundsWithKeyCap((RectTransform)target.Transform);
        var (openMin, openMax) = step.OpenArea is { } area ? GetBounds(area) : (min, max);
        // The zero bounds of a missing target are left out, or they would stretch the open area to
        // the bottom left corner.
        if (target is not null)
            (openMin, openMax) = (Vector2.Min(openMin, min), Vector2.Max(openMax, max));
        UpdateShades(openMin, openMax);
        frame.SceneObject.SetActive(target is not null);
        // A hand would suggest a click where a key is meant.
        hand.SceneObject.SetActive(target is not null && step.Keys.Length == 0);
        if (target is null)
        {
            bubble.AnchoredPosition = Root.Size * (step.Buttons.Length > 0 ? new Vector2(0.5f) : defaultBubblePosition);
            return;
        }
        SetBounds(frame, min - new Vector2(FramePadding), max + new Vector2(FramePadding));
        PlaceBeside(min, max, openMin, openMax);
    }

    void FindTarget()
    {
        target = step!.Target?.Invoke() is { SceneObject.ActiveInHierarchy: true } found ? found : null;
        // A window that has just opened has no layout yet.
        if (target is not null)
            Canvas.ForceUpdate();
    }

    /// <summary>Puts the hand and the bubble below the target, where they hide the least of a window, or above it if there is no room.</summary>
    void PlaceBeside(Vector2 min, Vector2 max, Vector2 openMin, Vector2 openMax)
    {
        var center = (min + max) / 2;
        // Placing below needs room for the hand, the bubble and the margin: a bubble 200 high
        // needs 296 units plus the margin under the target.
        var isAbove = min.Y < HandSize + bubble.Height + HudStyle.Margin;
        var (direction, edge) = isAbove ? (1, max.Y) : (-1, min.Y);
        // What belongs to a wide button, such as a title, is above or below its middle.
        hand.AnchoredPosition = new(Math.Max(center.X, max.X - HandSize / 2), edge + direction * 8 * MathF.Sin(Time.UnscaledNow * 5));
        hand.LocalEuler = new(0, 0, isAbove ? 180 : 0);
        var gap = hand.SceneObject.ActiveSelf ? HandSize : 36;
        // Measured from the open area instead of the target, so that the bubble starts outside it.
        // With the lower edge at 500, the hand shown and a bubble 200 high, the middle is at 500 -
        // 96 - 100 = 304.
        var position = new Vector2(center.X, (isAbove ? openMax.Y : openMin.Y) + direction * (gap + bubble.Height / 2));
        // Half the bubble plus the margin is the nearest that its middle may come to a screen
        // edge.
        var margin = bubble.Size / 2 + new Vector2(HudStyle.Margin);
        bubble.AnchoredPosition = Vector2.Min(Vector2.Max(position, margin), Root.Size - margin);
    }

    void UpdateShades(Vector2 min, Vector2 max)
    {
        foreach (var shade in shades)
            shade.SceneObject.SetActive(step!.IsModal);
        var size = Root.Size;
        // On a root of 1920 x 1080 with (600, 300) to (900, 500) open, the left shade covers X 0
        // to 600 and the right one 900 to 1920, both at full height. The other two fill only X 600
        // to 900, below 300 and above 500. No two overlap, so the dimming is even.
        SetBounds(shades[0], Vector2.Zero, new(min.X, size.Y));
        SetBounds(shades[1], new(max.X, 0), size);
        SetBounds(shades[2], new(min.X, 0), new(max.X, min.Y));
        SetBounds(shades[3], new(min.X, max.Y), new(max.X, size.Y));
    }

    /// <summary>The key cap of a HUD button hangs over its edge.</summary>
    (Vector2 Min, Vector2 Max) GetBoundsWithKeyCap(RectTransform control)
    {
        var (min, max) = GetBounds(control);
        if (control.Find(HudStyle.KeyCapName) is not RectTransform cap)
            return (min, max);
        var (capMin, capMax) = GetBounds(cap);
        return (Vector2.Min(min, capMin), Vector2.Max(max, capMax));
    }

    (Vector2 Min, Vector2 Max) GetBounds(RectTransform rect)
    {
        var bounds = rect.GetBoundsIn(Root);
        return (bounds.Min, bounds.Max);
    }
}
