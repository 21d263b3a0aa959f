namespace Tamberlyn.Game;

/// <summary>Draws one render layer into a texture for the UI, seen from the front of its parent.</summary>
public sealed class PortraitCamera : Component
{
    RenderTexture? texture;
    int resolution;

    /// <summary>Created on first use, since most portraits are never shown.</summary>
    public RenderTexture Texture => texture ??= Get<Camera>()!.Target = new RenderTexture(resolution, resolution);

    /// <summary>Builds the camera, switched off.</summary>
    public static PortraitCamera Build(string name, Transform parent, int layer, float distance = 3.4f, int resolution = 512)
    {
        var root = new SceneObject(name, parent);
        root.SetActive(false);
        root.Transform.LocalPosition = new(0, 0.88f + distance * 0.1f, distance);
        root.Transform.LocalRotation = Angles.FromEuler(6, 180, 0);
        var camera = root.Add<Camera>();
        (camera.FieldOfView, camera.CullingMask, camera.Order) = (34, 1 << layer, -1);
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Clear);
        var portrait = root.Add<PortraitCamera>();
        portrait.resolution = resolution;
        return portrait;
    }

    public RenderTexture Show()
    {
        var target = Texture;
        SceneObject.SetActive(true);
        return target;
    }

    public void Hide() => SceneObject.SetActive(false);

    protected override void OnDestroy() => Destroy(texture);
}
