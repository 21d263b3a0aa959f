using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Draws a <see cref="Figure"/> with one draw per material; the GPU applies the bone matrices. The shader must define SKINNING (see Common.glsl).
/// Each vertex is in the space of one bone, whose index is the third UV component. Its color holds the direction in which outlines extrude it.
/// </summary>
public sealed class SkinnedMeshRenderer : Drawable
{
    readonly Figure figure;

    internal SkinnedMeshRenderer(Figure figure)
    {
        this.figure = figure;
        SharedMesh = figure.Model.Mesh;
        CastShadows = true;
    }

    public Mesh SharedMesh { get; }

    public override Bounds Bounds => figure.Bounds;

    internal override void CollectDraws(DrawQueue queue)
    {
        if (SharedMesh.VertexCount > 0)
            figure.CollectDraws(queue, this);
    }
}
