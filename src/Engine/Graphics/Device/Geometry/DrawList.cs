using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// Converts a sorted draw queue into one instance buffer and as few draw calls as materials and geometry pages allow.
/// </summary>
sealed unsafe class DrawList(GL gl, bool hasIndirectDraws)
{
    readonly uint objectBuffer = gl.GenBuffer();
    readonly uint commandBuffer = gl.GenBuffer();
    readonly List<Run> runs = [];
    ObjectData[] objects = new ObjectData[1024];
    Command[] commands = new Command[1024];

    /// <summary>The per-instance vertex buffer, or 0 when indirect draws are unavailable and instance data is set per draw.</summary>
    public uint ObjectBuffer => hasIndirectDraws ? objectBuffer : 0;

    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(runs);

    public void Fill(DrawQueue queue, GeometryStore geometry, ProgramStore programs)
    {
        runs.Clear();
        if (queue.Count > objects.Length)
        {
            objects = new ObjectData[queue.Count * 2];
            commands = new Command[queue.Count * 2];
        }
        var count = 0;
        Material? material = null;
        foreach (var index in queue.Order)
        {
            ref readonly var draw = ref queue[index];
            var slot = geometry.Find(draw.Mesh);
            var length = slot.Parts[draw.Part + 1] - slot.Parts[draw.Part];
            if (length == 0)
                continue;
            if (draw.Material != material)
            {
                material = draw.Material;
                MaterialValues.Prepare(material, programs);
            }
            if (runs.Count == 0 || !runs[^1].Takes(material.Prepared!, slot))
                runs.Add(new Run(material.Prepared!, slot.Page!, slot.HasLongIndices, count));
            objects[count] = ObjectData.From(draw, slot);
            commands[count] = Command.From(slot, draw.Part, length, (uint)count);
            CollectionsMarshal.AsSpan(runs)[^1].Count++;
            count++;
        }
        if (hasIndirectDraws && count > 0)
            Upload(count);
    }

    public void Draw(in Run run)
    {
        run.Page.Bind();
        var type = run.HasLongIndices ? DrawElementsType.UnsignedInt : DrawElementsType.UnsignedShort;
        if (hasIndirectDraws)
        {
            gl.MultiDrawElementsIndirect(PrimitiveType.Triangles, type, (void*)(run.First * sizeof(Command)), (uint)run.Count, 0);
            return;
        }
        var indexSize = run.HasLongIndices ? sizeof(uint) : sizeof(ushort);
        for (var i = run.First; i < run.First + run.Count; i++)
        {
            objects[i].Set(gl);
            gl.DrawElementsBaseVertex(PrimitiveType.Triangles, commands[i].Count, type, (void*)(commands[i].FirstIndex * indexSize), commands[i].BaseVertex);
        }
    }

    public void Delete()
    {
        gl.DeleteBuffer(objectBuffer);
        gl.DeleteBuffer(commandBuffer);
    }

    void Upload(int count)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, objectBuffer);
        fixed (ObjectData* data = objects)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * sizeof(ObjectData)), data, BufferUsageARB.StreamDraw);
        gl.BindBuffer(BufferTargetARB.DrawIndirectBuffer, commandBuffer);
        fixed (Command* data = commands)
            gl.BufferData(BufferTargetARB.DrawIndirectBuffer, (nuint)(count * sizeof(Command)), data, BufferUsageARB.StreamDraw);
    }

    /// <summary>Consecutive draws that share a material, a page and an index type, and so fit in one multi-draw call.</summary>
    internal record struct Run(MaterialValues Material, GeometryPage Page, bool HasLongIndices, int First)
    {
        public int Count;

        public readonly bool IsTransparent => Material.Queue >= RenderQueue.Transparent;

        public readonly bool Takes(MaterialValues material, MeshSlot slot) =>
            Material == material && Page == slot.Page && HasLongIndices == slot.HasLongIndices;
    }

    /// <summary>Matches OpenGL's DrawElementsIndirectCommand layout.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct Command
    {
        public uint Count, InstanceCount, FirstIndex;
        public int BaseVertex;
        public uint BaseInstance;

        public static Command From(MeshSlot slot, int part, int length, uint instance) => new()
        {
            Count = (uint)length,
            InstanceCount = 1,
            FirstIndex = (uint)(slot.FirstIndexByte / (slot.HasLongIndices ? sizeof(uint) : sizeof(ushort)) + slot.Parts[part]),
            BaseVertex = slot.FirstVertex,
            BaseInstance = instance,
        };
    }
}
