namespace Tamberlyn.Common;

public static partial class BinarySerializer
{
    /// <summary>Serializes to the form that RPCs carry: an array of boxed bytes.</summary>
    public static object[] Save(object graph) => ByteArrayToObjectArray(Serialize(graph));

    /// <summary>The inverse of <see cref="Save"/>. An empty array returns the default value.</summary>
    public static M? Load<M>(object[] data) => data.Length == 0 ? default : Deserialize<M>(ObjectArrayToByteArray(data));

    public static object[] ByteArrayToObjectArray(byte[] bytes) => Array.ConvertAll(bytes, static value => (object)value);

    public static byte[] ObjectArrayToByteArray(object[] objects) => Array.ConvertAll(objects, static value => (byte)value);
}
