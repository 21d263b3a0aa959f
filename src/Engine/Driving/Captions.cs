using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Finds UI text that is visible on screen.</summary>
static class Captions
{
    /// <summary>Screen position of the center of a visible text that contains the caption, or null. Text covered by other UI is skipped.</summary>
    public static Vector2? Find(string caption)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        foreach (var text in SceneObject.FindAll<Text>())
        {
            if (!text.IsActiveAndEnabled || !text.Value.Contains(caption, StringComparison.Ordinal) || text.Transform is not RectTransform rect)
                continue;
            rect.GetWorldCorners(corners);
            var center = (corners[0] + corners[2]) / 2;
            var point = new Vector2(center.X, center.Y);
            if (IsUncovered(text, point))
                return point;
        }
        return null;
    }

    static bool IsUncovered(Text text, Vector2 point)
    {
        if (point.X < 0 || point.Y < 0 || point.X >= Screen.Width || point.Y >= Screen.Height)
            return false;
        // The text need not be a raycast target; the hit may be the control that contains it.
        var hits = EventSystem.RaycastAll(point);
        return hits.Count == 0 || text.Transform.IsSelfOrDescendantOf(hits[0].Transform) || hits[0].Transform.IsSelfOrDescendantOf(text.Transform);
    }
}
