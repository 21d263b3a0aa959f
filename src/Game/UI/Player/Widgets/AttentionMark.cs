namespace Tamberlyn.Game;

/// <summary>Frames a HUD button while it leads to something that waits for the player.</summary>
sealed class AttentionMark : Component
{
    SceneObject frame = null!;
    Func<bool> isNeeded = null!;

    public static void AddTo(SceneObject button, Func<bool> isNeeded)
    {
        var highlight = Highlightable.Build(button.Transform);
        highlight.ApplyTransforms(-4, -4);
        // Behind the key cap that hangs over the button's edge.
        highlight.Transform.SiblingIndex = 0;
        highlight.SceneObject.SetActive(false);
        var mark = button.Add<AttentionMark>();
        (mark.frame, mark.isNeeded) = (highlight.SceneObject, isNeeded);
    }

    protected override void OnFrame() => frame.SetActive(isNeeded());
}
