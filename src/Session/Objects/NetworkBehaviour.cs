using System.Collections.Concurrent;
using Tamberlyn.Engine;
using EditorBrowsableAttribute = System.ComponentModel.EditorBrowsableAttribute;
using EditorBrowsableState = System.ComponentModel.EditorBrowsableState;

namespace Tamberlyn.Session;

/// <summary>
/// Base class of networked components: replicated properties (<see cref="NetworkedAttribute"/>), remote calls (<see cref="RemoteCallAttribute"/>)
/// and network callbacks. Without a runner it acts as a plain component. Subclasses must be partial, because their serialization is generated.
/// </summary>
public abstract class NetworkBehaviour : Component
{
    static readonly ConcurrentDictionary<Type, bool> validatedTypes = [];

    int index;
    ulong dirtyFields;

    /// <summary>The owning networked object, or null until it is bound. It stays set after a despawn, when <see cref="Runner"/> becomes null.</summary>
    public NetworkObject? Object { get; private set; }

    public Runner? Runner => Object?.Runner;

    public bool HasStateAuthority => Object is { HasStateAuthority: true };

    public bool HasInputAuthority => Object is { HasInputAuthority: true };

    /// <summary>Called when the object has spawned on this peer and its networked properties are valid.</summary>
    protected virtual void Spawned() { }

    /// <summary>Called when the object leaves the session. This is the last chance to read its networked properties.</summary>
    protected virtual void Despawned() { }

    /// <summary>Runs on every peer at the fixed rate of <see cref="Runner.TickRate"/>.</summary>
    protected virtual void NetworkTick() { }

    /// <summary>Runs once per drawn frame, after the ticks and the change callbacks.</summary>
    protected virtual void Render() { }

    protected virtual void StateAuthorityChanged() { }

    /// <summary>Called on the master when a guest requests state authority. It is granted if any behaviour of the object returns true.</summary>
    protected internal virtual bool AllowsClaimBy(PlayerRef player) => false;

    /// <summary>Gets this tick's input, if this peer has input authority and the input is of type <typeparamref name="T"/>.</summary>
    protected bool TryGetInput<T>(out T input) where T : unmanaged
    {
        input = default;
        return HasInputAuthority && Runner!.Input.TryGet(out input);
    }

    internal void Bind(NetworkObject target, int behaviourIndex)
    {
        validatedTypes.GetOrAdd(GetType(), static (_, behaviour) => behaviour.ValidateFieldSizes(), this);
        Object = target;
        index = behaviourIndex;
        dirtyFields = 0;
    }

    internal void CallSpawned()
    {
        ResetChangeTracking();
        InvokeSafely(static b => b.Spawned());
    }

    internal void CallDespawned() => InvokeSafely(static b => b.Despawned());
    internal void CallStateAuthorityChanged() => InvokeSafely(static b => b.StateAuthorityChanged());
    internal void CallTick() => InvokeSafely(static b => b.NetworkTick());

    internal void CallRender() => InvokeSafely(static b =>
    {
        b.RaiseChangeCallbacks();
        b.Render();
    });

    /// <summary>Writes every field, for a spawn message.</summary>
    internal void WriteAll(WireWriter writer)
    {
        writer.WriteVarInt(FieldCount);
        writer.WriteVarInt(MasterOnlyFields);
        for (var field = 0; field < FieldCount; field++)
            WriteLengthPrefixed(field, writer);
        dirtyFields = 0;
    }

    /// <summary>Writes a state message with the dirty fields, if there are any.</summary>
    internal void WriteChanges(WireWriter writer)
    {
        if (dirtyFields == 0)
            return;
        var message = writer.BeginMessage(MessageKind.State);
        writer.Write(Object!.Id);
        writer.WriteVarInt(index);
        writer.WriteVarInt(dirtyFields);
        for (var field = 0; field < FieldCount; field++)
            if ((dirtyFields >> field & 1) != 0)
                WriteLengthPrefixed(field, writer);
        writer.EndMessage(message);
        dirtyFields = 0;
    }

    internal void MarkAllDirty()
    {
        dirtyFields = AllFieldsMask;
        Runner!.MarkDirty(this);
    }

    internal bool ReadAll(ref WireReader reader)
    {
        if (reader.ReadVarInt(Protocol.MaxFields) != FieldCount || reader.ReadVarInt() != MasterOnlyFields)
            return false;
        return ReadFields(ref reader, AllFieldsMask);
    }

    internal bool ReadFields(ref WireReader reader, ulong mask)
    {
        for (var field = 0; mask != 0; field++, mask >>= 1)
        {
            if ((mask & 1) == 0)
                continue;
            var value = new WireReader(reader.ReadBytes(reader.ReadByte() * 4), Runner);
            if (reader.Failed || field >= FieldCount)
                return false;
            // The server blanks the master-only fields of a guest's spawn, so they keep their defaults.
            if (value.Remaining.IsEmpty && IsMasterOnly(field))
                continue;
            ReadField(field, ref value);
            if (!value.IsFullyRead)
                return false;
        }
        return true;
    }

    ulong AllFieldsMask => FieldCount == Protocol.MaxFields ? ulong.MaxValue : (1ul << FieldCount) - 1;

    bool IsMasterOnly(int field) => (MasterOnlyFields >> field & 1) != 0;

    /// <summary>The generator limits the capacity of strings, but it doesn't know the size of a struct.</summary>
    bool ValidateFieldSizes()
    {
        const int MaxBytes = Protocol.MaxFieldWords * 4;
        var writer = new WireWriter();
        for (var field = 0; field < FieldCount; field++)
        {
            writer.Clear();
            WriteField(field, writer);
            if (writer.Length > MaxBytes)
                throw new NotSupportedException($"Networked property {field + 1} of {GetType().Name} takes {writer.Length} bytes; the limit is {MaxBytes}");
        }
        return true;
    }

    void WriteLengthPrefixed(int field, WireWriter writer)
    {
        var start = writer.Length;
        writer.WriteByte(0);
        WriteField(field, writer);
        writer.SetByte(start, (byte)((writer.Length - start - 1) / 4));
    }

    void InvokeSafely(Action<NetworkBehaviour> callback)
    {
        try
        {
            callback(this);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    // Members that generated code overrides or calls.

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual int FieldCount => 0;

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual ulong MasterOnlyFields => 0;

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void WriteField(int field, WireWriter writer) { }

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void ReadField(int field, ref WireReader reader) { }

    /// <summary>Makes the current values the baseline for change callbacks.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void ResetChangeTracking() { }

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void RaiseChangeCallbacks() { }

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected void ThrowIfUnbound(string type, string field)
    {
        if (Runner is null)
            throw new InvalidOperationException($"Error when accessing {type}.{field}. Networked properties can only be accessed when Spawned() has been called.");
    }

    /// <summary>Marks the field for sending with the next frame. Returns false if this peer has no authority to write it.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected bool TryMarkDirty(int field, string type, string name)
    {
        if (IsMasterOnly(field) ? !Runner!.IsMaster : !HasStateAuthority)
        {
            Runner!.WarnOnce($"{type}.{name} of '{Name}' was written without authority; the write was ignored");
            return false;
        }
        if (dirtyFields == 0)
            Runner!.MarkDirty(this);
        dirtyFields |= 1ul << field;
        return true;
    }
}
