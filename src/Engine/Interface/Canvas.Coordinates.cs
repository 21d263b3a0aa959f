using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Screen fitting and coordinate conversion.</summary>
public sealed partial class Canvas
{
    Vector2 fittedScreenSize;
    Matrix4x4 fromWorld = Matrix4x4.Identity;

    static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>False for a nested canvas, which is drawn by its root canvas.</summary>
    internal bool IsRoot => Rect.Parent is not RectTransform { Canvas: not null };

    /// <summary>Resizes a root overlay canvas to the window, using the scaler's scale factor.</summary>
    internal void FitToScreen()
    {
        if (!IsActiveAndEnabled)
            return;
        MarkDirty();
        if (!overlay || !IsRoot)
            return;
        fittedScreenSize = ScreenSize;
        if (SceneObject.Get<CanvasScaler>() is { IsActiveAndEnabled: true })
            scaleFactor = CanvasScaler.GetScaleFactor(ScreenSize);
        Rect.Anchor(new(0.5f), new(0.5f));
        Rect.Pivot = new(0.5f);
        Rect.LocalScale = new(scaleFactor, scaleFactor, 1);
        Rect.SizeDelta = ScreenSize / scaleFactor;
        Rect.AnchoredPosition = ScreenSize / 2;
    }

    void FitIfResized()
    {
        if (overlay && fittedScreenSize != ScreenSize)
            FitToScreen();
    }

    /// <summary>Transforms a rectangle's local space to draw space: screen pixels for an overlay, canvas units for a world-space canvas.</summary>
    internal Matrix3x2 ToCanvasMatrix(RectTransform rect)
    {
        var matrix = overlay ? rect.LocalToWorld : rect.LocalToWorld * fromWorld;
        return new(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41, matrix.M42);
    }

    /// <summary>The axis-aligned bounds of a rectangle in draw space.</summary>
    internal Rect GetCanvasBounds(RectTransform rect)
    {
        var matrix = ToCanvasMatrix(rect);
        var area = rect.Area;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in (ReadOnlySpan<Vector2>)[area.Min, new(area.X, area.Top), area.Max, new(area.Right, area.Y)])
        {
            var point = Vector2.Transform(corner, matrix);
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        return Engine.Rect.FromCorners(min, max);
    }

    /// <summary>Intersects the camera ray through a screen point with a world-space rectangle's plane. The result is in the rectangle's local space.</summary>
    internal Vector2? RaycastPlane(Vector2 screenPoint, RectTransform rect)
    {
        if (Camera.Main is not { } camera)
            return null;
        var ray = camera.ScreenPointToRay(screenPoint);
        var toLocal = rect.WorldToLocal;
        var origin = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        var distance = -origin.Z / direction.Z;
        return distance > 0 ? new(origin.X + direction.X * distance, origin.Y + direction.Y * distance) : null;
    }
}
