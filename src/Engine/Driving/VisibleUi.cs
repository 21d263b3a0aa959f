using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Finds the screen position of UI that is active, inside the window and not covered by other UI. Null if there is none.</summary>
static class VisibleUi
{
    public static Vector2? FindText(string caption) => FindFirstVisible(SceneObject.FindAll<Text>()
        .Where(text => text.IsActiveAndEnabled && ForeignText.RemoveMarks(text.Value).Contains(caption, StringComparison.Ordinal))
        .Select(static text => text.Transform));

    /// <summary>The path is an object's name, optionally after names of its ancestors: "PauseMenu/Leave". Levels between them may be left out.</summary>
    public static Vector2? FindObject(string path)
    {
        var names = path.Split('/');
        return FindFirstVisible(SceneObject.FindAll<Canvas>()
            .Where(static canvas => canvas.IsActiveAndEnabled)
            .SelectMany(static canvas => GetActiveHierarchy(canvas.Transform))
            .Where(transform => HasPath(transform, names)));
    }

    static IEnumerable<Transform> GetActiveHierarchy(Transform root) =>
        root.SceneObject.ActiveInHierarchy ? root.Children.SelectMany(GetActiveHierarchy).Prepend(root) : [];

    static bool HasPath(Transform transform, string[] names)
    {
        var index = names.Length - 1;
        if (transform.SceneObject.Name != names[index--])
            return false;
        for (var ancestor = transform.Parent; ancestor is not null && index >= 0; ancestor = ancestor.Parent)
            if (ancestor.SceneObject.Name == names[index])
                index--;
        return index < 0;
    }

    static Vector2? FindFirstVisible(IEnumerable<Transform> candidates)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        foreach (var rect in candidates.OfType<RectTransform>())
        {
            rect.GetWorldCorners(corners);
            var center = (corners[0] + corners[2]) / 2;
            var point = new Vector2(center.X, center.Y);
            if (IsUncovered(rect, point))
                return point;
        }
        return null;
    }

    static bool IsUncovered(Transform target, Vector2 point)
    {
        if (point.X < 0 || point.Y < 0 || point.X >= Screen.Width || point.Y >= Screen.Height)
            return false;
        // The target need not be a raycast target; the hit may be the control that contains it.
        var hits = EventSystem.RaycastAll(point);
        return hits.Count == 0 || target.IsSelfOrDescendantOf(hits[0].Transform) || hits[0].Transform.IsSelfOrDescendantOf(target);
    }
}
