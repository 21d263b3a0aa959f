/*
 * Lets a light object take the place of a T on the network. One inactive prototype for each T
 * supplies the field layout and the default values through reflection, and whatever arrives is
 * dropped.
 */
using System.Reflection;
using Tamberlyn.Engine;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Replicates the networked properties of <typeparamref name="T"/> with their default values, without running any of its code.</summary>
class StandIn<T> : NetworkBehaviour where T : NetworkBehaviour, new()
{
    const BindingFlags Protected = BindingFlags.Instance | BindingFlags.NonPublic;

    /// <summary>
    /// Has to stay above the next two fields: static initializers run in textual order, and both
    /// read from the prototype.
    /// </summary>
    static readonly T prototype = CreatePrototype();
    static readonly int fieldCount = (int)typeof(T).GetProperty(nameof(FieldCount), Protected)!.GetValue(prototype)!;
    static readonly ulong masterOnlyFields = (ulong)typeof(T).GetProperty(nameof(MasterOnlyFields), Protected)!.GetValue(prototype)!;

    protected override int FieldCount => fieldCount;

    protected override ulong MasterOnlyFields => masterOnlyFields;

    public void ResendFirstField() => TryMarkDirty(0, typeof(T).Name, "first field");

    protected override void WriteField(int field, WireWriter writer) => typeof(T).GetMethod(nameof(WriteField), Protected)!.Invoke(prototype, [field, writer]);

    /// <summary>
    /// Consumes all the remaining bytes without decoding them.
    /// </summary>
    protected override void ReadField(int field, ref WireReader reader) => reader.ReadBytes(reader.Remaining.Length);

    static T CreatePrototype()
    {
        var holder = new SceneObject(typeof(T).Name);
        // Switched off before the component is added, so that T never sits on an active object.
        holder.SetActive(false);
        return holder.Add<T>();
    }
}
