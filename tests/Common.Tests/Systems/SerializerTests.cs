/*
 * Checks that graphs come back from the serializer as they were written, and that foreign, cut or
 * greedy data is refused. MakeRecord builds one graph with shared objects and a circle, and Check
 * compares a read graph with a new one from MakeRecord. Check serves both the fresh round trip and
 * the stored file StoredRecord.bin, so a change to the values or members of StoredRecord must
 * still agree with that file. RecordRobustnessTests uses the same stored types.
 */
using System.Runtime.Serialization;

namespace Tamberlyn.Common.Tests.Systems;

enum StoredKind : byte { A, B }

[Serializable]
struct StoredPair
{
    public int a;
    public string b;
}

[Serializable]
class StoredInner
{
    public float x = 1;
    public StoredInner? next;
}

/// <summary>
/// Has a member for each kind of value that the round trip covers: plain values, enums, arrays with
/// nulls, boxed values, structs, references and collections. The two fields inner and again get the
/// same object, to show that identity is kept.
/// </summary>
[Serializable]
class StoredRecord
{
    public string name = "";
    public string? none = null;
    public bool flag;
    public StoredKind kind;
    public double large;
    public byte[] bytes = [];
    public string?[] texts = [];
    public object?[] boxes = [];
    public StoredPair pair;
    public StoredInner? inner, again;
    public StoredInner?[] inners = [];
    public List<StoredInner> list = [];
    public Dictionary<int, StoredInner> map = [];
    public HashSet<int> set = [];
    public (int, string)[] tuples = [];
    public KeyValuePair<string, int>[] pairs = [];
    [NonSerialized] public int notStored;
}

[Serializable]
class StoredVectors
{
    public Vector3 position;
    public Dictionary<Vector3Int, List<StoredKind>> cells = [];
    public int? maybe;
}

class Secret
{
    public int code = 1;
}

public class SerializerTests
{
    static StoredRecord MakeRecord()
    {
        var inner = new StoredInner { x = 2.5f, next = new StoredInner() };
        // Closes a circle of two objects, so a reader has to register an object before its members
        // are complete.
        inner.next.next = inner;
        return new StoredRecord
        {
            name = "Örtlichkeit", flag = true, kind = StoredKind.B, large = 1e300, bytes = [1, 2, 3], texts = ["x", null, "x"],
            boxes = [1, (byte)2, (ushort)3, "s", null, null, 4.5f], pair = new() { a = 7, b = "x" }, inner = inner, again = inner,
            inners = [inner, null, null, new()], list = [inner, new()], map = { [1] = inner, [2] = new() }, set = [5, 6],
            tuples = [(1, "a"), (2, "b")], pairs = [new("q", 1)], notStored = 9,
        };
    }

    static void Check(StoredRecord read)
    {
        var expected = MakeRecord();
        Assert.Equal((expected.name, null, true, StoredKind.B, 1e300), (read.name, read.none, read.flag, read.kind, read.large));
        Assert.Equal(expected.bytes, read.bytes);
        Assert.Equal(expected.texts, read.texts);
        Assert.Equal(expected.boxes, read.boxes);
        Assert.Equal(expected.pair, read.pair);
        Assert.Equal(2.5f, read.inner!.x);
        // What was one object is one object again, also round a circle.
        Assert.All([read.again, read.inner.next!.next, read.inners[0], read.list[0], read.map[1]], same => Assert.Same(read.inner, same));
        Assert.Equal((4, null, 1f, 2, 1f), (read.inners.Length, read.inners[2], read.inners[3]!.x, read.list.Count, read.map[2].x));
        Assert.Equal(expected.set, read.set);
        Assert.Equal(expected.tuples, read.tuples);
        Assert.Equal(expected.pairs, read.pairs);
        // MakeRecord sets this to 9, so 0 shows that the marked field was not written.
        Assert.Equal(0, read.notStored);
    }

    [Fact]
    public void Records_survive_a_round_trip() => Check(BinarySerializer.Deserialize<StoredRecord>(BinarySerializer.Serialize(MakeRecord())));

    /// <summary>The file holds this record as the formatter wrote it that came with the platform until lately.</summary>
    [Fact]
    public void Data_of_the_original_NET_formatter_can_be_read() => Check(BinarySerializer.Deserialize<StoredRecord>(File.ReadAllBytes("Systems/StoredRecord.bin")));

    [Fact]
    public void Vectors_and_single_values_survive_a_round_trip()
    {
        var vectors = new StoredVectors { position = new(1, -2, 3.5f), cells = { [new(4, 5, 6)] = [StoredKind.B] }, maybe = 5 };
        var data = BinarySerializer.Save(vectors);
        Assert.Equal(BinarySerializer.Serialize(vectors).Length, data.Length);
        var read = BinarySerializer.Load<StoredVectors>(data)!;
        Assert.Equal((vectors.position, 5), (read.position, read.maybe));
        Assert.Equal([StoredKind.B], read.cells[new(4, 5, 6)]);
        // Empty data means null for Load, while Deserialize throws a SerializationException for
        // it, as Only_the_requested_type_is_deserialized checks.
        Assert.Null(BinarySerializer.Load<StoredVectors>([]));
        Assert.Equal(7, BinarySerializer.Deserialize<int>(BinarySerializer.Serialize(7)));
        Assert.Equal("text", BinarySerializer.Deserialize<string>(BinarySerializer.Serialize("text")));
        object[] changes = [1, (byte)2, (ushort)300];
        Assert.Equal(changes, BinarySerializer.Deserialize<object[]>(BinarySerializer.Serialize(changes)));
        Assert.Throws<InvalidCastException>(() => BinarySerializer.Load<int>([1, 2]));
    }

    [Fact]
    public void A_stream_can_hold_several_graphs()
    {
        using var stream = new MemoryStream();
        BinarySerializer.GetBinaryFormatter().Serialize(stream, new[] { 1, 2 });
        BinarySerializer.GetBinaryFormatter().Serialize(stream, "second");
        stream.Position = 0;
        // The first read must stop exactly at the end of its graph. If it consumed more of the
        // stream, the second read would not start at the beginning of its own graph. Graphs are
        // read in the order in which they were written.
        Assert.Equal([1, 2], BinarySerializer.GetBinaryFormatter().Deserialize<int[]>(stream));
        Assert.Equal("second", BinarySerializer.GetBinaryFormatter().Deserialize<string>(stream));
    }

    [Fact]
    public void Only_the_requested_type_is_deserialized()
    {
        var record = BinarySerializer.Serialize(MakeRecord());
        // The record does contain objects of type StoredInner, but the root of the graph has to be
        // of the requested type.
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<StoredInner>(record));
        // A C# cast from StoredInner[] to object[] would succeed, so a check by cast after reading
        // would not be enough to refuse this.
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<object[]>(BinarySerializer.Serialize(new[] { new StoredInner() })));
        Assert.Throws<NotSupportedException>(() => BinarySerializer.Serialize(new Secret()));
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<StoredRecord>(record[..^40]));
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<StoredRecord>([]));
    }

    [Fact]
    public void Small_input_cannot_cause_large_allocations()
    {
        // An array of two thousand million empty elements takes a dozen bytes in this format.
        var bytes = ForgedRecord.PackNulls(BinarySerializer.Serialize(new object?[300]), 300);
        // Overwrites the array's length at offset 22, then the count of packed nulls at 27, which
        // follows the 4 bytes of the length and the marker byte from PackNulls. Both get the same
        // number, so that the stream agrees with itself and is refused for its size, not for a
        // mismatch.
        BitConverter.GetBytes(int.MaxValue - 100).CopyTo(bytes, 17 + 5);
        BitConverter.GetBytes(int.MaxValue - 100).CopyTo(bytes, 17 + 5 + 4 + 1);
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<object[]>(bytes));

        // The loop nests 5001 objects, far beyond what Serialize accepts, so ForgedRecord writes
        // them. The reader has to give up with an exception, because a stack overflow cannot be
        // caught and would end the whole test run.
        var chain = new StoredInner();
        for (var i = 0; i < 5000; i++)
            chain = new StoredInner { next = chain };
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<StoredInner>(ForgedRecord.Create(chain)));
    }
}
