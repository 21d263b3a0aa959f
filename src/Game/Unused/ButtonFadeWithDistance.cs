/*
 * Fades a group of graphics by camera distance: the start step collects them and hides them, then
 * each frame turns the distance into an alpha that SetAlpha applies to them all.
 */
namespace Tamberlyn.Game;

/// <summary>A world-space UI element that faces the camera and fades in as the camera approaches.</summary>
public sealed class ButtonFadeWithDistance : Component
{
    public bool _rotateToCamera = true;

    /// <summary>Invisible beyond this distance.</summary>
    public float appearDistance = 6;

    /// <summary>Fully opaque within this distance.</summary>
    public float fullVisionDistance = 3;

    List<Graphic> graphics = [];
    /// <summary>
    /// Starts outside the 0 to 1 range so that the first SetAlpha(0) is not skipped as unchanged.
    /// </summary>
    float currentAlpha = -1;

    protected override void OnStart()
    {
        graphics = SceneObject.GetAllInChildren<Graphic>();
        SetAlpha(0);
    }

    protected override void OnFrame()
    {
        if (Camera.Main.OrNull() is not { } camera)
            return;
        var distance = Vector3.Distance(Transform.Position, camera.Transform.Position);
        // With the defaults, a distance of 4.5 gives (6 - 4.5) / (6 - 3) = 0.5; beyond 6 the clamp
        // gives 0.
        SetAlpha(Math.Clamp((appearDistance - distance) / (appearDistance - fullVisionDistance), 0, 1));
        // The rotation is left alone while the element is invisible.
        if (currentAlpha > 0 && _rotateToCamera)
            Transform.Rotation = camera.Transform.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
    }

    void SetAlpha(float alpha)
    {
        if (currentAlpha == alpha)
            return;
        currentAlpha = alpha;
        foreach (var graphic in graphics)
            graphic.Color = graphic.Color.WithAlpha(alpha);
    }
}
