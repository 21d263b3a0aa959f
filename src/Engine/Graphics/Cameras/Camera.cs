using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>What a camera clears its picture to before it draws.</summary>
public enum CameraBackground { Sky, Color, DepthOnly, Nothing }

/// <summary>An eye in the scene. It looks along its own forward direction; what it sees goes to the screen or to a texture.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> active = [];

    /// <summary>The first active camera with the main mark, or null.</summary>
    public static Camera? Main => active.Find(static camera => camera.IsMain);

    /// <summary>All active cameras in the order they draw.</summary>
    public static IReadOnlyList<Camera> Active => active;

    public bool IsMain { get; set; }

    /// <summary>Height of the view in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.1f;

    public float Far { get; set; } = 1000;

    public bool IsOrthographic { get; set; }

    /// <summary>Half the height of the view of an orthographic camera.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>One bit for each layer it sees.</summary>
    public int CullingMask { get; set; } = -1;

    /// <summary>Draws into this texture instead of the screen.</summary>
    public RenderTexture? Target { get; set; }

    public CameraBackground Background { get; set; }

    public Color BackgroundColor { get; set; } = Color.Black;

    /// <summary>Cameras with lower numbers draw first. Set it before the camera is switched on.</summary>
    public int Order { get; set; }

    /// <summary>Whether bloom and its like are applied to what this camera draws.</summary>
    public bool PostProcessing { get; set; }

    public int PixelWidth => Target?.Width ?? Screen.Width;

    public int PixelHeight => Target?.Height ?? Screen.Height;

    public float Aspect => PixelWidth / (float)PixelHeight;

    /// <summary>World to camera space, where x is right, y up and the view runs along minus z. Row vectors, as all matrices here.</summary>
    public Matrix4x4 WorldToCamera
    {
        get
        {
            var place = Matrix4x4.CreateFromQuaternion(Transform.Rotation);
            place.Translation = Transform.Position;
            Matrix4x4.Invert(place, out var inverse);
            return inverse * Matrix4x4.CreateScale(1, 1, -1);
        }
    }

    /// <summary>Camera space to clip space with a depth from -1 to 1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var (near, far) = (Near, Math.Max(Far, Near + 0.001f));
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

    /// <summary>The ray through a point of the picture in pixels from its lower left corner; it begins at the near plane.</summary>
    public Ray ScreenRay(Vector2 pixel) => ViewportRay(pixel / new Vector2(PixelWidth, PixelHeight));

    /// <summary>The ray through a point of the picture, (0, 0) lower left to (1, 1) upper right.</summary>
    public Ray ViewportRay(Vector2 point)
    {
        var from = ViewportToWorld(point, -1);
        return new Ray(from, Vector3.Normalize(ViewportToWorld(point, 1) - from));
    }

    /// <summary>x and y from 0 to 1 within the picture, z the distance ahead of the camera (negative behind it).</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var local = Vector3.Transform(world, WorldToCamera);
        var clip = Vector4.Transform(local, Projection);
        var size = clip.W == 0 ? 1e-6f : clip.W;
        return new Vector3(clip.X / size * 0.5f + 0.5f, clip.Y / size * 0.5f + 0.5f, -local.Z);
    }

    /// <summary>The same in pixels.</summary>
    public Vector3 WorldToScreen(Vector3 world) => WorldToViewport(world) * new Vector3(PixelWidth, PixelHeight, 1);

    /// <summary>Draws at once, into its target.</summary>
    public void Render() => Renderer.Draw(this);

    protected override void OnEnable()
    {
        var place = active.FindIndex(other => other.Order > Order);
        active.Insert(place < 0 ? active.Count : place, this);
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
