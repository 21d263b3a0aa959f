/*
 * Turns the visible parts of queued draws into instance records, draw commands and batches. Build
 * has to run first and fills all three; Batches then supplies what Draw takes, which issues one
 * multi-draw call, or one call per command where indirect draws are unavailable. Entry i of the
 * instances and entry i of the commands describe the same draw, and a batch is a stretch of those
 * entries. The storage is reused, so each Build replaces the result of the last.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// Converts a sorted draw queue into one instance buffer and as few draw calls as materials and geometry pages allow.
/// </summary>
sealed unsafe class DrawList(GL gl, bool hasIndirectDraws)
{
    readonly uint instanceBuffer = gl.GenBuffer();
    readonly uint commandBuffer = gl.GenBuffer();
    readonly List<Batch> batches = [];
    readonly List<(int First, int Count)> ranges = [];
    InstanceData[] instances = new InstanceData[1024];
    IndirectCommand[] commands = new IndirectCommand[1024];

    /// <summary>The per-instance vertex buffer, or 0 when indirect draws are unavailable and instance data is set per draw.</summary>
    public uint InstanceBuffer => hasIndirectDraws ? instanceBuffer : 0;

    /// <summary>
    /// The span looks into the list's own storage, so it holds only until the next Build.
    /// </summary>
    public ReadOnlySpan<Batch> Batches => CollectionsMarshal.AsSpan(batches);

    /// <param name="queue">The sorted draws.</param>
    /// <param name="eye">The position that one-sided faces have to face.</param>
    /// <param name="geometry">Uploads the meshes.</param>
    /// <param name="programs">Compiles the materials.</param>
    public void Build(DrawQueue queue, Vector3 eye, GeometryPool geometry, ProgramCache programs)
    {
        batches.Clear();
        var count = 0;
        Material? material = null;
        foreach (var index in queue.Order)
        {
            ref readonly var draw = ref queue[index];
            // An upload may move the mesh to another range or page, so its offsets are read only
            // afterwards.
            var gpuMesh = geometry.GetOrUpload(draw.Mesh);
            var length = gpuMesh.SubMeshOffsets[draw.SubMesh + 1] - gpuMesh.SubMeshOffsets[draw.SubMesh];
            if (length == 0)
                continue;
            // Each visible range becomes a command of its own; without face groups, the whole
            // submesh is one range. A draw with no visible range is skipped before its material is
            // prepared.
            ranges.Clear();
            if (draw.Mesh.GetFaceGroups(draw.SubMesh) is { } groups)
                groups.CollectVisible(draw.ToLocal(eye), ranges);
            else
                ranges.Add((0, length));
            if (ranges.Count == 0)
                continue;
            if (draw.Material != material)
            {
                material = draw.Material;
                GpuMaterial.Prepare(material, programs);
            }
            // Only the last batch can grow, so the queue's order decides how many batches result.
            if (batches.Count == 0 || !batches[^1].CanMerge(material.GpuData!, gpuMesh))
                batches.Add(new Batch(material.GpuData!, gpuMesh.Page!, gpuMesh.Has32BitIndices, count));
            // The list's indexer returns a copy of the struct, so the count is raised through a
            // span.
            CollectionsMarshal.AsSpan(batches)[^1].Count += ranges.Count;
            if (count + ranges.Count > instances.Length)
            {
                // Both arrays keep the same length, as a single index serves both.
                Array.Resize(ref instances, instances.Length * 2);
                Array.Resize(ref commands, instances.Length);
            }
            foreach (var range in ranges)
            {
                instances[count] = InstanceData.From(draw, gpuMesh);
                commands[count] = IndirectCommand.From(gpuMesh, draw.SubMesh, range.First, range.Count, (uint)count);
                count++;
            }
        }
        if (hasIndirectDraws && count > 0)
            Upload(count);
    }

    /// <summary>
    /// Binds only the geometry page; the batch's material is left to the caller.
    /// </summary>
    public void Draw(in Batch batch)
    {
        batch.Page.Bind();
        var type = batch.Has32BitIndices ? DrawElementsType.UnsignedInt : DrawElementsType.UnsignedShort;
        if (hasIndirectDraws)
        {
            // The pointer is a byte offset into the buffer that Upload bound: a batch starting at
            // command 3 begins at 3 * 20 = 60. Stride 0 means tightly packed.
            gl.MultiDrawElementsIndirect(PrimitiveType.Triangles, type, (void*)(batch.First * sizeof(IndirectCommand)), (uint)batch.Count, 0);
            return;
        }
        var indexSize = batch.Has32BitIndices ? sizeof(uint) : sizeof(ushort);
        for (var i = batch.First; i < batch.First + batch.Count; i++)
        {
            // The draw call below takes no base instance, so the instance data is set as
            // attributes before each draw.
            instances[i].SetAttributes(gl);
            gl.DrawElementsBaseVertex(PrimitiveType.Triangles, commands[i].Count, type, (void*)(commands[i].FirstIndex * indexSize), commands[i].BaseVertex);
        }
    }

    public void Delete()
    {
        gl.DeleteBuffer(instanceBuffer);
        gl.DeleteBuffer(commandBuffer);
    }

    void Upload(int count)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, instanceBuffer);
        fixed (InstanceData* data = instances)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * sizeof(InstanceData)), data, BufferUsageARB.StreamDraw);
        // Draw doesn't bind this buffer itself, so the binding has to last until the batches are
        // drawn.
        gl.BindBuffer(BufferTargetARB.DrawIndirectBuffer, commandBuffer);
        fixed (IndirectCommand* data = commands)
            gl.BufferData(BufferTargetARB.DrawIndirectBuffer, (nuint)(count * sizeof(IndirectCommand)), data, BufferUsageARB.StreamDraw);
    }

    /// <summary>Consecutive draws that share a material, a page and an index type, and so fit in one multi-draw call.</summary>
    internal record struct Batch(GpuMaterial Material, GeometryPage Page, bool Has32BitIndices, int First)
    {
        public int Count;

        public readonly bool IsTransparent => Material.Queue >= RenderQueue.Transparent;

        public readonly bool CanMerge(GpuMaterial material, GpuMesh gpuMesh) =>
            Material == material && Page == gpuMesh.Page && Has32BitIndices == gpuMesh.Has32BitIndices;
    }

    /// <summary>Matches OpenGL's DrawElementsIndirectCommand layout.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct IndirectCommand
    {
        public uint Count, InstanceCount, FirstIndex;
        public int BaseVertex;
        public uint BaseInstance;

        /// <summary>
        /// FirstIndex counts indices, not bytes: with 16-bit indices, a mesh at byte 1200, a
        /// submesh offset of 30 and a range starting at 6 give 600 + 30 + 6 = 636. BaseInstance
        /// selects the record in the instance buffer, as each command draws a single instance.
        /// </summary>
        public static IndirectCommand From(GpuMesh gpuMesh, int subMesh, int first, int length, uint instance) => new()
        {
            Count = (uint)length,
            InstanceCount = 1,
            FirstIndex = (uint)(gpuMesh.FirstIndexByte / (gpuMesh.Has32BitIndices ? sizeof(uint) : sizeof(ushort)) + gpuMesh.SubMeshOffsets[subMesh] + first),
            BaseVertex = gpuMesh.FirstVertex,
            BaseInstance = instance,
        };
    }
}
