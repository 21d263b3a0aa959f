namespace Tamberlyn.Game;

/// <summary>Frames and a pointing hand, with which quests point at controls.</summary>
public sealed partial class PlayerInterface
{
    const float FrameInset = -6;

    readonly List<Highlightable> highlightablesPool = [];

    RectTransform highlightHandTransform = null!;

    public Highlightable HighlightElement(RectTransform origin)
    {
        highlightablesPool.RemoveAll(static pooled => !pooled.Exists());
        var highlight = highlightablesPool.Find(static pooled => !pooled.SceneObject.ActiveSelf);
        if (highlight is null)
            highlightablesPool.Add(highlight = Highlightable.Build(origin));
        highlight.Transform.SetParent(origin);
        // Behind the key cap that hangs over the control's edge.
        highlight.Transform.SiblingIndex = 0;
        highlight.Show();
        // A scrolling list cuts off what reaches beyond its edge.
        var inset = origin.SceneObject.GetInParents<ScrollView>() is null ? FrameInset : 0;
        highlight.ApplyTransforms(inset, inset);
        return highlight;
    }

    /// <param name="pointerAngle">In degrees; at 0 the hand points up.</param>
    public void HighlightElementWithHand(RectTransform origin, float pointerAngle)
    {
        if (!HighlightElement(origin).SceneObject.ActiveInHierarchy || AnyMenuActive(origin.SceneObject))
            return;
        Span<Vector3> corners = stackalloc Vector3[4];
        origin.GetWorldCorners(corners);
        var center = (corners[0] + corners[2]) / 2 / canvas.ScaleFactor;
        highlightHandTransform.AnchoredPosition = new(center.X, center.Y);
        highlightHandTransform.LocalEuler = new(0, 0, pointerAngle);
        highlightHandTransform.SceneObject.SetActive(true);
    }

    /// <summary>Whether a menu is open in front, other than the window that is or contains <paramref name="excludeObject"/>.</summary>
    public bool AnyMenuActive(SceneObject? excludeObject) =>
        pauseMenu!.IsActive || deathView.SceneObject.ActiveSelf || openWindows is [.., var front] && front != excludeObject?.GetInParents<HubWindow>();

    public void ClearHighLights()
    {
        foreach (var highlight in highlightablesPool)
            highlight.OrNull()?.Hide();
        highlightHandTransform.SceneObject.SetActive(false);
    }

    void AddHighlightHand()
    {
        highlightHandTransform = Ui.Icon(Transform, Theme.Current.Sprite("cursorHand"), 96).Named("HighlightHand").Rect.Anchor(Vector2.Zero, Vector2.Zero);
        // Beyond the fingertip, so that the hand does not cover what it points at.
        highlightHandTransform.Pivot = new(0.4f, 1.35f);
        ClearHighLights();
    }
}
