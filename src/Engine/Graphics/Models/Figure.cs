using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>An instance of a <see cref="FigureModel"/>. Its bones are ordinary transforms, so held items and riders can be parented to them.</summary>
public sealed class Figure : Component
{
    /// <summary>Room around the rest pose for what clips move, in blocks.</summary>
    const float HidingMargin = 0.3f;

    readonly List<SkinnedMeshRenderer> renderers = [];
    readonly FigureLayers layers;
    Transform[] bones = [];
    int lastVisibleFrame;
    (DrawQueue? Queue, int Version, int FirstBone) queued;

    public Figure() => layers = new FigureLayers(renderers);

    public FigureModel Model { get; private set; } = null!;

    /// <summary>In the order of <see cref="FigureModel.Bones"/>.</summary>
    public IReadOnlyList<Transform> Bones => bones;

    /// <summary>The renderer that draws the model's own texture.</summary>
    public SkinnedMeshRenderer Renderer { get; private set; } = null!;

    /// <summary>Null if the model has no animations.</summary>
    public Animator? Animator { get; private set; }

    /// <summary>True if a camera drew the figure or its shadow in this frame or the last. A new figure counts as visible, so that it starts posed.</summary>
    public bool IsVisible => Time.Frame - lastVisibleFrame <= 1;

    /// <summary>World-space bounds that contain the figure in any pose. Only the root bone is read, so culling a figure is cheap.</summary>
    internal Bounds Bounds
    {
        get
        {
            var root = bones[0].LocalToWorld;
            return new Bounds(root.Translation, new Vector3(Model.CullingRadius * GetScale(root)));
        }
    }

    public Transform? FindBone(string name) => Array.Find(bones, bone => bone.SceneObject.Name == name);

    /// <summary>Adds a renderer that draws another texture over the earlier ones on the same mesh and bones, such as a layer of clothing.</summary>
    public SkinnedMeshRenderer AddRenderer(string name, Texture? texture) =>
        AddRenderer(name, new Material(Shader.Find("Entity"), name) { MainTexture = texture, RenderQueue = RenderQueue.Geometry + renderers.Count });

    internal void Initialize(FigureModel model, Material material)
    {
        Model = model;
        lastVisibleFrame = Time.Frame;
        bones = new Transform[model.Bones.Count];
        foreach (var (index, bone) in model.Bones.Index())
        {
            var transform = bones[index] = new SceneObject(bone.Name, bone.Parent < 0 ? Transform : bones[bone.Parent]).Transform;
            (transform.LocalPosition, transform.LocalRotation, transform.LocalScale) = (bone.Position, bone.Rotation, bone.Scale);
        }
        Renderer = AddRenderer("Renderer", material);
        if (model.Animations is null)
            return;
        Animator = SceneObject.Add<Animator>();
        Animator.Controller = model.Animations;
    }

    protected override void OnDestroy() => layers.Destroy();

    /// <summary>Adds a renderer's draws to the queue, and the bone matrices once for all of them.</summary>
    internal void CollectDraws(DrawQueue queue, SkinnedMeshRenderer renderer)
    {
        if (queued.Queue != queue || queued.Version != queue.Version)
        {
            queued = (queue, queue.Version, IsHidden(queue) ? -1 : queue.AddBones(bones));
            if (queued.FirstBone >= 0)
            {
                lastVisibleFrame = Time.Frame;
                layers.Update();
            }
        }
        if (queued.FirstBone < 0)
            return;
        if (layers.Bottom is not null)
        {
            if (layers.Bottom == renderer)
                Add(layers.Material!);
            return;
        }
        foreach (var material in renderer.MaterialSpan)
            if (material.Exists())
                Add(material);

        void Add(Material material) => queue.Add(Model.Mesh, 0, material, Matrix4x4.Identity, queued.FirstBone);
    }

    static float GetScale(in Matrix4x4 matrix) => MathF.Sqrt(Math.Max(matrix.X.LengthSquared(), Math.Max(matrix.Y.LengthSquared(), matrix.Z.LengthSquared())));

    bool IsHidden(DrawQueue queue)
    {
        if (queue.IsHidden is not { } isHidden)
            return false;
        var (box, toWorld) = (Model.Mesh.Bounds, Transform.LocalToWorld);
        var extents = box.Extents * GetScale(toWorld);
        return isHidden(queue.CameraPosition, Vector3.Transform(box.Center, toWorld), Math.Max(extents.X, Math.Max(extents.Y, extents.Z)) + HidingMargin);
    }

    SkinnedMeshRenderer AddRenderer(string name, Material material)
    {
        var renderer = new SkinnedMeshRenderer(this) { SharedMaterial = material };
        new SceneObject(name, Transform) { Layer = SceneObject.Layer }.Add(renderer);
        renderers.Add(renderer);
        return renderer;
    }
}
