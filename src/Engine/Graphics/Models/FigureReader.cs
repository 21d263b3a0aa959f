/*
 * Turns the "bones" entries of a model file into flat lists while the object is constructed. The
 * constructor finds the root, and ReadBone walks down from it, looking up the entries in the
 * shared unread list that name the current bone as their parent. Handled entries leave that list,
 * so whatever remains at the end can't be reached from the root and raises an error. Bones refer
 * to their parent, and boxes to their bone, by index into Bones.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Reads the bones and boxes of a model file, parents first, and adds their mirrored copies.</summary>
sealed class FigureReader
{
    readonly List<(string Name, InheritedNode Node)> unread;

    public FigureReader(InheritedNode file)
    {
        unread = [.. file.GetEntries("bones")];
        var root = unread.Find(static bone => bone.Node["parent"] is null);
        // Find returns a default tuple when nothing matches, so a null node means that no bone
        // lacks a parent.
        if (root.Node is null || root.Node.IsRemoved)
            throw file.Error("a figure needs a root bone, which has no parent");
        ReadBone(root.Name, root.Node, parent: -1, mirroredParent: null);
        foreach (var (name, node) in unread)
            throw node["parent"] is { } parent
                ? parent.Error($"the parent '{parent.Text}' is not a bone connected to the root '{root.Name}'")
                : node.Error($"'{name}' needs a parent; only the root '{root.Name}' has none");
    }

    public List<FigureBone> Bones { get; } = [];

    public List<FigureBox> Boxes { get; } = [];

    /// <summary>Inherited bones that the model has removed, including their descendants and mirrored copies.</summary>
    public HashSet<string> RemovedBones { get; } = [];

    /// <summary><paramref name="mirroredParent"/> is the parent's mirrored copy, if it has one.</summary>
    void ReadBone(string name, InheritedNode node, int parent, int? mirroredParent)
    {
        if (node.IsRemoved)
        {
            RemoveBone(name);
            return;
        }
        // Must happen before the children are read, as the constructor reports every entry left
        // over as unconnected.
        unread.RemoveAll(bone => bone.Name == name);
        node.CheckKeys("parent", "position", "rotation", "scale", "mirror", "boxes");
        var position = ReadVector(node["position"]) / FigureModel.PixelsPerBlock;
        var euler = ReadVector(node["rotation"]);
        // A missing scale must be one, whereas ReadVector would turn it into zero and collapse the
        // bone.
        var scale = node["scale"] is { } value ? ReadScale(value) : Vector3.One;
        var index = AddBone(node, new FigureBone(name, parent, position, Angles.FromEuler(euler), scale));
        // The array makes the mirrored copies below derive from the same box objects; a lazy query
        // would read the boxes twice.
        var boxes = node.GetEntries("boxes").Where(static box => !box.Node.IsRemoved).SelectMany(box => ReadBox(box.Name, box.Node, index)).ToArray();
        Boxes.AddRange(boxes);

        int? mirrored = null;
        // The root is never mirrored. Below a mirrored parent, bones are mirrored whatever their
        // own "mirror" says.
        if (parent >= 0 && (mirroredParent is not null || node["mirror"]?.Bool() == true))
        {
            var mirroredName = Mirroring.BoneName(name) ?? throw node.Error($"'{name}' is mirrored, so its name must start with 'Right'");
            // The topmost mirrored bone shares its source's parent, while its descendants hang
            // from the mirrored copy. A position x of 3 becomes -3.
            mirrored = AddBone(node, new FigureBone(mirroredName, mirroredParent ?? parent, Mirroring.Position(position), Angles.FromEuler(Mirroring.Euler(euler)), scale));
            Boxes.AddRange(boxes.Select(box => box.Mirror(mirrored.Value)));
        }
        foreach (var child in GetChildren(name))
            ReadBone(child.Name, child.Node, index, mirrored);
        // A bone may also be attached to the mirrored copy alone, such as a shield to the left hand.
        if (mirrored is { } copy)
            foreach (var child in GetChildren(Bones[copy].Name))
                ReadBone(child.Name, child.Node, copy, null);
    }

    /// <summary>A scale is one number or [x, y, z].</summary>
    internal static Vector3 ReadScale(DataNode node) => node.IsList ? DataReader.Read<Vector3>(node) : new Vector3(node.Float());

    (string Name, InheritedNode Node)[] GetChildren(string parent) => [.. unread.Where(bone => bone.Node["parent"]?.Text == parent)];

    /// <summary>
    /// Returns the bone's index. Parents are added before their children, so a parent's index is
    /// always the lower one.
    /// </summary>
    int AddBone(InheritedNode node, FigureBone bone)
    {
        if (Bones.Exists(other => other.Name == bone.Name))
            throw node.Error($"the bone '{bone.Name}' is both defined and created by mirroring");
        Bones.Add(bone);
        return Bones.Count - 1;
    }

    /// <summary>
    /// Descends through the unread entries, so children go with their parent and need no removal of
    /// their own.
    /// </summary>
    void RemoveBone(string name)
    {
        unread.RemoveAll(bone => bone.Name == name);
        RemovedBones.Add(name);
        if (Mirroring.BoneName(name) is { } mirrored)
            RemovedBones.Add(mirrored);
        foreach (var child in GetChildren(name))
            RemoveBone(child.Name);
    }

    static FigureBox[] ReadBox(string name, InheritedNode node, int bone)
    {
        node.CheckKeys("from", "to", "inflate", "rotation", "pivot", "mirror");
        var from = ReadVector(node["from"] ?? throw node.Error("a box needs 'from: [x, y, z]'"));
        var to = ReadVector(node["to"] ?? throw node.Error("a box needs 'to: [x, y, z]'"));
        var size = to - from;
        // Negative sizes fail because of Abs: -2 is compared with 2, a distance of 4. A size of
        // 2.5 rounds to 2 and fails too, while 0 passes and gives a flat box.
        if (Vector3.Distance(size, Vector3.Abs(Vector3.Round(size))) > 0.001f)
            throw node.Error($"'to' minus 'from' must be whole pixels and not negative, but is [{size.X}, {size.Y}, {size.Z}]");
        var pivot = node["pivot"] is { } point ? ReadVector(point) : (from + to) / 2;
        // The leftmost matrix applies first: move the pivot to the origin, rotate, move back.
        var rotation = Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateFromQuaternion(Angles.FromEuler(ReadVector(node["rotation"]))) * Matrix4x4.CreateTranslation(pivot);
        var box = new FigureBox(name, bone, from, to, node["inflate"]?.Float() ?? 0, rotation);
        // This copy stays on the same bone, so such a box on a mirrored bone ends up as four.
        return node["mirror"]?.Bool() == true ? [box, box.Mirror(bone)] : [box];
    }

    static Vector3 ReadVector(DataNode? node) => node is null ? default : DataReader.Read<Vector3>(node);
}
