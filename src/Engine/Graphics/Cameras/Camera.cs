using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>How a camera clears its target before drawing.</summary>
public enum CameraBackground { Sky, Color, DepthOnly, Nothing }

/// <summary>Renders the scene along its forward direction, to the screen or to a texture.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> active = [];

    /// <summary>The first active camera with <see cref="IsMain"/> set, or null.</summary>
    public static Camera? Main => active.Find(static camera => camera.IsMain);

    /// <summary>All active cameras in the order they draw.</summary>
    public static IReadOnlyList<Camera> Active => active;

    public bool IsMain { get; set; }

    /// <summary>Vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float NearPlane { get; set; } = 0.1f;

    public float FarPlane { get; set; } = 1000;

    public bool IsOrthographic { get; set; }

    /// <summary>Half the height of the view of an orthographic camera.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>Bit mask of the layers to render.</summary>
    public int CullingMask { get; set; } = -1;

    /// <summary>Layers outside <see cref="CullingMask"/> that still cast shadows, such as the player's own body.</summary>
    public int ShadowOnlyMask { get; set; }

    /// <summary>Draws into this texture instead of the screen.</summary>
    public RenderTexture? Target { get; set; }

    public CameraBackground Background { get; set; }

    public Color BackgroundColor { get; set; } = Color.Black;

    /// <summary>Cameras with lower values render first. Set it before the camera is enabled.</summary>
    public int Order { get; set; }

    /// <summary>Whether bloom, ambient occlusion and depth of field apply to this camera.</summary>
    public bool PostProcessing { get; set; }

    /// <summary>
    /// Tells whether the scenery hides a sphere, given by its center and radius, from the camera's position. Hidden figures are neither drawn nor animated.
    /// </summary>
    public Func<Vector3, Vector3, float, bool>? IsHidden { get; set; }

    public int PixelWidth => Target?.Width ?? Screen.Width;

    public int PixelHeight => Target?.Height ?? Screen.Height;

    public float Aspect => PixelWidth / (float)PixelHeight;

    /// <summary>The view matrix: x is right, y is up and the camera looks along -z. Like all engine matrices, it uses row vectors.</summary>
    public Matrix4x4 WorldToCamera
    {
        get
        {
            var cameraToWorld = Matrix4x4.CreateFromQuaternion(Transform.Rotation);
            cameraToWorld.Translation = Transform.Position;
            Matrix4x4.Invert(cameraToWorld, out var inverse);
            return inverse * Matrix4x4.CreateScale(1, 1, -1);
        }
    }

    /// <summary>Camera space to clip space with a depth from -1 to 1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var (near, far) = (NearPlane, Math.Max(FarPlane, NearPlane + 0.001f));
            if (IsOrthographic)
            {
                return new Matrix4x4(
                    1 / (OrthographicSize * Aspect), 0, 0, 0,
                    0, 1 / OrthographicSize, 0, 0,
                    0, 0, -2 / (far - near), 0,
                    0, 0, -(far + near) / (far - near), 1);
            }
            var height = 1 / MathF.Tan(FieldOfView * Angles.ToRadians / 2);
            return new Matrix4x4(
                height / Aspect, 0, 0, 0,
                0, height, 0, 0,
                0, 0, -(far + near) / (far - near), -1,
                0, 0, -2 * far * near / (far - near), 0);
        }
    }

    public Matrix4x4 ViewProjection => WorldToCamera * Projection;

    /// <summary>The ray from the near plane through a screen position, in pixels from the lower left corner.</summary>
    public Ray ScreenPointToRay(Vector2 pixel) => ViewportPointToRay(pixel / new Vector2(PixelWidth, PixelHeight));

    /// <summary>The ray through the middle of the viewport, where a crosshair is.</summary>
    public Ray CenterRay => ViewportPointToRay(new Vector2(0.5f));

    /// <summary>The ray through a viewport position, from (0, 0) lower left to (1, 1) upper right.</summary>
    public Ray ViewportPointToRay(Vector2 point)
    {
        var from = ViewportToWorld(point, -1);
        return new Ray(from, Vector3.Normalize(ViewportToWorld(point, 1) - from));
    }

    /// <summary>Returns x and y from 0 to 1 within the viewport, and z as the distance in front of the camera (negative behind it).</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var local = Vector3.Transform(world, WorldToCamera);
        var clip = Vector4.Transform(local, Projection);
        var w = clip.W == 0 ? 1e-6f : clip.W;
        return new Vector3(clip.X / w * 0.5f + 0.5f, clip.Y / w * 0.5f + 0.5f, -local.Z);
    }

    /// <summary>Like <see cref="WorldToViewport"/>, with x and y in pixels.</summary>
    public Vector3 WorldToScreen(Vector3 world) => WorldToViewport(world) * new Vector3(PixelWidth, PixelHeight, 1);

    /// <summary>Renders to the camera's target immediately.</summary>
    public void Render() => Renderer.Draw(this);

    protected override void OnEnable()
    {
        var index = active.FindIndex(other => other.Order > Order);
        active.Insert(index < 0 ? active.Count : index, this);
    }

    protected override void OnDisable() => active.Remove(this);

    Vector3 ViewportToWorld(Vector2 point, float depth)
    {
        Matrix4x4.Invert(Projection, out var fromClip);
        Matrix4x4.Invert(WorldToCamera, out var toWorld);
        var local = Vector4.Transform(new Vector4(point.X * 2 - 1, point.Y * 2 - 1, depth, 1), fromClip);
        return Vector3.Transform(new Vector3(local.X, local.Y, local.Z) / local.W, toWorld);
    }
}
