namespace Tamberlyn.Game;

/// <summary>A bar over a creature or villager that fades in as the camera comes near. Its objects are built when it is first seen.</summary>
public sealed class AgentHealthBar(Transform parent, Vector3 offset, Vector3 scale)
{
    const float AppearDistance = 9, FullVisionDistance = 6;

    /// <summary>Over somebody unhurt, the bar only shows right in front of the camera: a market would otherwise be full of bars.</summary>
    const float UnhurtAppearDistance = 3.5f, UnhurtFullVisionDistance = 2.5f;
    const float Border = 3;

    static readonly Vector2 size = new(130, 16);
    static readonly Color background = new(0.08f, 0.07f, 0.09f, 0.7f), healthy = new(0.45f, 0.82f, 0.3f), dying = new(0.92f, 0.25f, 0.2f);

    CanvasGroup? group;
    Image? fill;
    float shownFraction = -1;

    /// <param name="fraction">Health from 0 to 1; more shows as full.</param>
    public void Update(float fraction, bool isAllowed)
    {
        var distance = isAllowed && Camera.Main is { } camera ? Vector3.Distance(camera.Transform.Position, parent.Position + offset) : float.MaxValue;
        var (appearDistance, fullVisionDistance) = fraction < 1 ? (AppearDistance, FullVisionDistance) : (UnhurtAppearDistance, UnhurtFullVisionDistance);
        if (distance >= appearDistance)
        {
            group?.SceneObject.SetActive(false);
            return;
        }
        group ??= Build();
        group.SceneObject.SetActive(true);
        group.Alpha = Math.Min((appearDistance - distance) / (appearDistance - fullVisionDistance), 1);
        fraction = Math.Clamp(fraction, 0, 1);
        if (fraction == shownFraction)
            return;
        shownFraction = fraction;
        fill!.Rect.SizeDelta = new((size.X - 2 * Border) * fraction, size.Y - 2 * Border);
        fill.Color = Color.Lerp(dying, healthy, fraction);
    }

    CanvasGroup Build()
    {
        var root = Billboard.Build("HealthBar", parent, 0, size);
        (root.LocalPosition, root.LocalScale) = (offset, root.LocalScale * scale);
        var frame = Ui.Rect(root, "Background");
        frame.Fill();
        frame.SceneObject.Add<Image>().Color = background;
        var bar = Ui.Rect(root, "Fill");
        bar.AnchorMin = bar.AnchorMax = bar.Pivot = new(0, 0.5f);
        bar.AnchoredPosition = new(Border, 0);
        fill = bar.SceneObject.Add<Image>();
        return root.SceneObject.Add<CanvasGroup>();
    }
}
