using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>How a canvas meets the screen.</summary>
public sealed partial class Canvas
{
    Vector2 fittedTo;
    Matrix4x4 fromWorld = Matrix4x4.Identity;

    static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>False for a canvas inside of another, which draws it.</summary>
    internal bool IsRoot => Rect.Parent is not RectTransform { Canvas: not null };

    /// <summary>Takes the size of the window, in the units that the scaler sets.</summary>
    internal void Fit()
    {
        if (!IsActiveAndEnabled)
            return;
        MarkChanged();
        if (!overlay || !IsRoot)
            return;
        fittedTo = ScreenSize;
        if (SceneObject.Get<CanvasScaler>() is { IsActiveAndEnabled: true } scaler)
            scaleFactor = scaler.Factor(ScreenSize);
        Rect.Anchor(new(0.5f), new(0.5f));
        Rect.Pivot = new(0.5f);
        Rect.LocalScale = new(scaleFactor, scaleFactor, 1);
        Rect.SizeDelta = ScreenSize / scaleFactor;
        Rect.AnchoredPosition = ScreenSize / 2;
    }

    void Refit()
    {
        if (overlay && fittedTo != ScreenSize)
            Fit();
    }

    /// <summary>From a rectangle's own units to those of the picture: pixels of the screen, or units of a canvas in the world.</summary>
    internal Matrix3x2 ToCanvasMatrix(RectTransform rect)
    {
        var matrix = overlay ? rect.LocalToWorld : rect.LocalToWorld * fromWorld;
        return new(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41, matrix.M42);
    }

    /// <summary>The upright rectangle around another one, in units of the picture.</summary>
    internal Rect ToCanvas(RectTransform rect)
    {
        var matrix = ToCanvasMatrix(rect);
        var area = rect.Area;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in (ReadOnlySpan<Vector2>)[area.Min, new(area.X, area.Top), area.Max, new(area.Right, area.Y)])
        {
            var place = Vector2.Transform(corner, matrix);
            min = Vector2.Min(min, place);
            max = Vector2.Max(max, place);
        }
        return Engine.Rect.FromCorners(min, max);
    }

    /// <summary>Where the ray through a point of the screen meets the plane of a rectangle in the world.</summary>
    internal Vector2? ToPlane(Vector2 screenPoint, RectTransform rect)
    {
        if (Camera.Main is not { } camera)
            return null;
        var ray = camera.ScreenRay(screenPoint);
        var toLocal = rect.WorldToLocal;
        var from = Vector3.Transform(ray.Origin, toLocal);
        var way = Vector3.TransformNormal(ray.Direction, toLocal);
        var distance = -from.Z / way.Z;
        return distance > 0 ? new(from.X + way.X * distance, from.Y + way.Y * distance) : null;
    }
}
