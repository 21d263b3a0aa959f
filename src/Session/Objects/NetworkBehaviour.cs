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
    int index;
    ulong unsent;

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

    /// <summary>Gets this tick's input, if this peer has input authority and the input is of type <typeparamref name="T"/>.</summary>
    protected bool TryGetInput<T>(out T input) where T : unmanaged
    {
        input = default;
        return HasInputAuthority && Runner!.Input.TryGet(out input);
    }

    internal void Bind(NetworkObject target, int place)
    {
        Object = target;
        index = place;
        unsent = 0;
    }

    internal void CallSpawned()
    {
        StartChanges();
        Guard(static b => b.Spawned());
    }

    internal void CallDespawned() => Guard(static b => b.Despawned());
    internal void CallStateAuthorityChanged() => Guard(static b => b.StateAuthorityChanged());
    internal void CallTick() => Guard(static b => b.NetworkTick());

    internal void CallRender() => Guard(static b =>
    {
        b.RaiseChanges();
        b.Render();
    });

    /// <summary>Writes every field, for a spawn message.</summary>
    internal void WriteAll(WireWriter writer)
    {
        writer.Number(FieldCount);
        writer.Number(MasterFields);
        for (var field = 0; field < FieldCount; field++)
            WriteFramed(field, writer);
        unsent = 0;
    }

    /// <summary>Writes a state message with the dirty fields, if there are any.</summary>
    internal void WriteChanges(WireWriter writer)
    {
        if (unsent == 0)
            return;
        var message = writer.Begin(MessageKind.State);
        writer.Write(Object!.Id);
        writer.Number(index);
        writer.Number(unsent);
        for (var field = 0; field < FieldCount; field++)
            if ((unsent >> field & 1) != 0)
                WriteFramed(field, writer);
        writer.End(message);
        unsent = 0;
    }

    internal void SendAll()
    {
        unsent = AllFields;
        Runner!.HasChanged(this);
    }

    internal bool ReadAll(ref WireReader reader)
    {
        if (reader.Number(Protocol.MostFields) != FieldCount || reader.Number() != MasterFields)
            return false;
        return ReadFields(ref reader, AllFields);
    }

    internal bool ReadFields(ref WireReader reader, ulong mask)
    {
        for (var field = 0; mask != 0; field++, mask >>= 1)
        {
            if ((mask & 1) == 0)
                continue;
            var value = new WireReader(reader.Take(reader.Byte() * 4), Runner);
            if (reader.Failed || field >= FieldCount)
                return false;
            ReadField(field, ref value);
            if (!value.IsComplete)
                return false;
        }
        return true;
    }

    ulong AllFields => FieldCount == Protocol.MostFields ? ulong.MaxValue : (1ul << FieldCount) - 1;

    void WriteFramed(int field, WireWriter writer)
    {
        var start = writer.Length;
        writer.Byte(0);
        WriteField(field, writer);
        writer.SetByte(start, (byte)((writer.Length - start - 1) / 4));
    }

    void Guard(Action<NetworkBehaviour> callback)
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
    protected virtual ulong MasterFields => 0;

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void WriteField(int field, WireWriter writer) { }

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void ReadField(int field, ref WireReader reader) { }

    /// <summary>Makes the current values the baseline for change callbacks.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void StartChanges() { }

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void RaiseChanges() { }

    [EditorBrowsable(EditorBrowsableState.Never)]
    protected void CheckBound(string type, string field)
    {
        if (Runner is null)
            throw new InvalidOperationException($"Error when accessing {type}.{field}. Networked properties can only be accessed when Spawned() has been called.");
    }

    /// <summary>Marks the field for sending with the next frame. Returns false if this peer has no authority to write it.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected bool BeginWrite(int field, string type, string name)
    {
        if (!HasStateAuthority && !(Runner!.IsMaster && (MasterFields >> field & 1) != 0))
        {
            Runner!.WarnOnce($"{type}.{name} of '{Name}' was written without state authority; the write was ignored");
            return false;
        }
        if (unsent == 0)
            Runner!.HasChanged(this);
        unsent |= 1ul << field;
        return true;
    }
}
