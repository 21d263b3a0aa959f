/*
 * Feeds damaged, oversized and unsupported data to the serializer and checks the files built on
 * it. Flip damages valid bytes, ForgedRecord.Create writes graphs past the check in Serialize, and
 * PackNulls declares long arrays in a few bytes. The tests expect SerializationException for a bad
 * read, NotSupportedException for writing what could not be read back, and memory use in
 * proportion to the data. The Forged types are read back as the real types of the same simple
 * name, with contents that those could not hold.
 */
using System.Runtime.Serialization;

namespace Tamberlyn.Common.Tests.Systems;

public class RecordRobustnessTests
{
    static readonly StoredRecord sample = new() { name = "world", bytes = [1, 2, 3], boxes = [1, (ushort)2], list = [new()], map = { [1] = new() }, set = [5] };

    /// <summary>What makes the most of each byte.</summary>
    public static TheoryData<object> Dense =>
    [
        new object?[500_000], Enumerable.Repeat<object>((byte)1, 500_000).ToArray(), Enumerable.Range(0, 100_000).Select(static i => $"{(char)(i + 256)}").ToArray(),
        Enumerable.Range(0, 100_000).Select(static _ => new StoredInner()).ToArray(), Enumerable.Range(0, 100_000).ToHashSet(),
    ];

    /// <summary>
    /// Serialize must refuse each of these graphs. StoredKind, StoredInner and int[] can be read
    /// where the requested type declares them, but not behind a field of type object. UnmarkedShape
    /// lacks the attribute that Circle has.
    /// </summary>
    public static TheoryData<object> Unreadable =>
    [
        new Holder { any = StoredKind.B }, new Holder { any = new StoredInner() }, new Holder { any = new[] { 1 } },
        new Holder { shape = new UnmarkedShape() }, new List<int[]> { new[] { 1 } }, new Holder { any = DateTime.UnixEpoch },
    ];

    [Fact]
    public void Nullables_subclasses_and_private_base_fields_are_read_back()
    {
        // The 7 is kept only in the private field behind Shape's constructor parameter, so the
        // fields of base classes have to be stored and filled too.
        var read = BinarySerializer.Deserialize<Holder>(BinarySerializer.Serialize(new Holder { maybe = null, shape = new Circle(2, 7) }));
        var circle = Assert.IsType<Circle>(read.shape);
        Assert.Equal((null, 2, 7), (read.maybe, circle.radius, circle.Id));
    }

    [Theory]
    [MemberData(nameof(Unreadable), DisableDiscoveryEnumeration = true)]
    public void What_could_not_be_read_back_is_refused_when_writing(object graph) => Assert.Throws<NotSupportedException>(() => BinarySerializer.Serialize(graph));

    [Fact]
    public void Every_flipped_bit_in_a_file_is_detected()
    {
        var file = RecordFile.Encode(sample);
        for (var bit = 0; bit < file.Length * 8; bit++)
            Assert.Throws<SerializationException>(() => RecordFile.Decode<StoredRecord>(Flip(file, bit)));
    }

    [Fact]
    public void A_file_is_a_plain_stream_with_or_without_its_checksum()
    {
        Assert.Equal("world", BinarySerializer.Deserialize<StoredRecord>(RecordFile.Encode(sample)).name);
        Assert.Equal("world", RecordFile.Decode<StoredRecord>(BinarySerializer.Serialize(sample)).name);
    }

    [Fact]
    public void Malformed_streams_fail_with_one_exception_type()
    {
        var bytes = BinarySerializer.Serialize(sample);
        // A flip may leave a readable graph, so no exception is accepted too. Steps of 3 still
        // reach all eight bit positions: byte 0 gets bits 0, 3 and 6, byte 1 gets 1, 4 and 7, byte
        // 2 gets 2 and 5.
        for (var bit = 0; bit < bytes.Length * 8; bit += 3)
            Assert.True(Record.Exception(() => BinarySerializer.Deserialize<StoredRecord>(Flip(bytes, bit))) is null or SerializationException, $"bit {bit}");
    }

    [Fact]
    public void Lists_that_share_one_array_are_charged_for_their_copies()
    {
        var items = new int[10_000];
        // The array is written once, about 40 KB, but 100 lists refer to it. A copy for each list
        // would make a million elements, so the stored size alone is no measure of the cost.
        var bytes = ForgedRecord.Create(Enumerable.Range(0, 100).Select(_ => new Forged.List<int> { _items = items, _size = items.Length }).ToArray());
        var error = Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<List<int>[]>(bytes));
        Assert.Contains("too many elements", error.Message);
    }

    /// <summary>Each reference takes 5 bytes, but whoever hashes or copies the result pays for the whole value every time.</summary>
    [Fact]
    public void Many_references_to_one_large_value_are_refused()
    {
        var text = new string('x', 100_000);
        AssertRefused(text);
        AssertRefused(new StoredRecord { name = text });
        AssertRefused(new StoredRecord { bytes = new byte[100_000] });

        static void AssertRefused<T>(T shared)
        {
            // Referred to 20 times, the 100,000 characters or bytes count as 2 million, which
            // passes. At 2000 times they count as 200 million, which reader and writer both
            // refuse, so those bytes have to come from ForgedRecord.
            Assert.Equal(20, BinarySerializer.Deserialize<T[]>(BinarySerializer.Serialize(Enumerable.Repeat(shared, 20).ToArray())).Length);
            var graph = Enumerable.Repeat(shared, 2000).ToArray();
            Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<T[]>(ForgedRecord.Create(graph)));
            Assert.Throws<NotSupportedException>(() => BinarySerializer.Serialize(graph));
        }
    }

    [Fact]
    public void Whatever_is_written_can_be_read()
    {
        // Each null is written as a byte of its own, so this length is backed by 300,000 bytes.
        // The same length packed into 5 bytes is refused in the next test.
        Assert.Equal(300_000, BinarySerializer.Deserialize<StoredInner[]>(BinarySerializer.Serialize(new StoredInner[300_000])).Length);
        Assert.NotNull(BinarySerializer.Deserialize<StoredInner>(BinarySerializer.Serialize(CreateChain(60))).next);
        // The limit for nesting lies between 60 and 70 objects. The writer has to apply it too, or
        // it would produce data that cannot be read.
        Assert.Throws<NotSupportedException>(() => BinarySerializer.Serialize(CreateChain(70)));

        static StoredInner CreateChain(int length) => new() { next = length == 1 ? null : CreateChain(length - 1) };
    }

    [Fact]
    public void Unreadable_entries_of_a_collection_can_be_left_out()
    {
        const int Greed = 300_000;
        var map = new Dictionary<string, StoredInner[]> { ["first"] = [new()], ["greedy"] = new StoredInner[Greed], ["last"] = [new(), new()] };
        var bytes = ForgedRecord.PackNulls(BinarySerializer.Serialize(map), Greed);
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<Dictionary<string, StoredInner[]>>(bytes));
        // This overload leaves out the greedy entry and counts it, where the one above throws for
        // the whole map. The entries on both sides keep their elements.
        var readable = BinarySerializer.Deserialize<Dictionary<string, StoredInner[]>>(bytes, out var skippedCount);
        Assert.Equal((1, 2, 1, 2), (skippedCount, readable.Count, readable["first"].Length, readable["last"].Length));
    }

    [Theory]
    [MemberData(nameof(Dense), DisableDiscoveryEnumeration = true)]
    public void Reading_takes_only_a_few_times_the_size_of_the_data(object graph)
    {
        var bytes = BinarySerializer.Serialize(graph);
        // The type is known only at run time. The cast to a delegate picks the overload that takes
        // just the bytes, and its generic definition is then closed over the type of the graph.
        var formatter = ((Func<byte[], object[]>)BinarySerializer.Deserialize<object[]>).Method.GetGenericMethodDefinition().MakeGenericMethod(graph.GetType());
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        formatter.Invoke(null, [bytes]);
        // For example, 500,000 nulls take about 500,000 bytes of data and a 4 MB array of 8-byte
        // references, a ratio of about 8. The lower bound fails if nothing was really read.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - allocated) / (double)bytes.Length, 1, 12);
    }

    [Fact]
    public void An_object_that_can_only_be_read_in_part_is_in_no_entry()
    {
        // The number 5 does not fit the type that StoredInner declares for next. The second entry
        // holds the same object and must be left out as well, although it only refers back to what
        // failed in the first.
        var broken = new Forged.StoredInner { next = 5 };
        var map = new Dictionary<string, Forged.StoredInner[]> { ["first"] = [broken], ["second"] = [new(), broken], ["third"] = [new()] };
        var readable = BinarySerializer.Deserialize<Dictionary<string, StoredInner[]>>(ForgedRecord.Create(map), out var skippedCount);
        Assert.Equal((2, "third"), (skippedCount, Assert.Single(readable).Key));
    }

    [Fact]
    public void Many_greedy_entries_are_not_all_read_before_they_are_left_out()
    {
        const int Count = 600, Greed = 5000;
        // The 5 in list makes each record unreadable, so all 600 are left out. Their arrays
        // declare 3 million elements, 24 MB of 8-byte references, but the test allows only 10 MB,
        // so they must not all be created first.
        var data = ForgedRecord.Create(Enumerable.Range(0, Count).Select(static _ => new Forged.StoredRecord { inners = new Forged.StoredInner[Greed] }).ToArray());
        for (var i = 0; i < Count; i++)
            data = ForgedRecord.PackNulls(data, Greed);
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Assert.Empty(BinarySerializer.Deserialize<StoredRecord[]>(data, out var skippedCount));
        Assert.Equal(Count, skippedCount);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 10 << 20);
    }

    /// <summary>Such an object would lead the reader back to what it has read before, as often as an array has elements.</summary>
    [Fact]
    public void Packed_nulls_are_not_taken_for_an_object()
    {
        var data = ForgedRecord.PackNulls(BinarySerializer.Serialize(new StoredInner()), 1);
        Assert.Throws<SerializationException>(() => BinarySerializer.Deserialize<StoredInner>(data));
    }

    [Fact]
    public void Keys_crafted_to_collide_are_spread_out()
    {
        // The default hash of a long is its two halves combined with xor.
        var keys = Enumerable.Range(1, 200).Select(static i => (long)i << 32 | (uint)i).ToHashSet();
        var set = BinarySerializer.Deserialize<HashSet<long>>(BinarySerializer.Serialize(keys));
        var map = BinarySerializer.Deserialize<Dictionary<long, int>>(BinarySerializer.Serialize(keys.ToDictionary(static key => key, static _ => 0)));
        // Both halves of a key are equal, so their xor is 0, as in 3 ^ 3, and the default comparer
        // would give all 200 keys one hash. The range leaves room for a few chance collisions.
        Assert.All([set.Comparer, map.Comparer], comparer => Assert.InRange(keys.Select(key => comparer.GetHashCode(key)).Distinct().Count(), 190, 200));
    }

    [Fact]
    public void A_replaced_file_is_kept_as_the_backup()
    {
        var folder = Directory.CreateTempSubdirectory("tamberlyn-safe-file");
        var path = Path.Combine(folder.FullName, "file");
        foreach (var version in (byte[])[1, 2, 3])
            SafeFile.Write(path, [version], keepBackup: true);
        // Only one older version is kept: 3 is in the file, 2 in the backup, and 1 is gone.
        Assert.Equal([3, 2], [.. File.ReadAllBytes(path), .. File.ReadAllBytes(SafeFile.GetBackupPath(path))]);
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Works on a copy, so that callers can flip the next bit of the same bytes. Bit 13 is in byte
    /// 1 with the mask 1 &lt;&lt; 5, as % binds tighter than &lt;&lt;.
    /// </summary>
    static byte[] Flip(byte[] bytes, int bit)
    {
        var copy = bytes.ToArray();
        copy[bit / 8] ^= (byte)(1 << bit % 8);
        return copy;
    }

    [Serializable]
    abstract class Shape(int id)
    {
        public int Id => id;
    }

    [Serializable]
    sealed class Circle(int radius, int id) : Shape(id)
    {
        public readonly int radius = radius;
    }

    sealed class UnmarkedShape() : Shape(0);

    [Serializable]
    sealed class Holder
    {
        public int? maybe = 1;
        public Shape? shape;
        public object? any;
    }

    static class Forged
    {
        [Serializable]
        public sealed class StoredRecord
        {
            public StoredInner[] inners = [];

            /// <summary>Not one.</summary>
            public object list = 5;
        }

        [Serializable]
        public sealed class StoredInner
        {
            public float x = 1;
            public object? next;
        }

        /// <summary>Has the name and the stored members of a list, but can share its array.</summary>
        [Serializable]
        public sealed class List<T>
        {
            public T[] _items = [];
            public int _size;
        }
    }
}
