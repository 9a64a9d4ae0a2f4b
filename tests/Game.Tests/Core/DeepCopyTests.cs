/*
 * Tests the two forms of znDeepCopy.Copy: with one argument it builds an independent copy of the
 * whole object graph, with two it assigns the source's fields to the target, which then shares its
 * lists.
 */
namespace Wardens.Game.Tests;

public sealed class DeepCopyTests
{
    class Record
    {
        public int number;
        public string? text;
        public Record? next;
        public List<Record> list = [];
        public int[][] grid = [[1], [2, 3]];
        public Dictionary<string, Record> map = [];
        protected readonly List<int> hidden = [4];
        public List<int> Hidden => hidden;
    }

    sealed class Child : Record
    {
        public List<int>? own = [1];
    }

    [Fact]
    public void A_deep_copy_shares_no_mutable_objects()
    {
        var shared = new Record { number = 7 };
        var original = new Child { text = "a", list = [shared], map = { ["x"] = shared }, own = null };
        original.next = original;

        // The copy has the object's actual type, Child, although T is Record.
        var copy = (Child)znDeepCopy.Copy<Record>(original);

        // The cycle and the shared record keep their shape: later references lead to the copy
        // already made.
        Assert.Same(copy, copy.next);
        Assert.Same(copy.list[0], copy.map["x"]);
        Assert.NotSame(shared, copy.list[0]);
        // The null is not carried over; the copy keeps the value that the initializer of Child
        // gives.
        Assert.Equal([1], copy.own);
        copy.list.Add(new());
        copy.grid[1][0] = 9;
        copy.Hidden.Add(5);
        copy.list[0].number++;
        Assert.Equal((1, 2, 1, 7), (original.list.Count, original.grid[1][0], original.Hidden.Count, shared.number));
    }

    [Fact]
    public void Copying_onto_an_existing_object_sets_its_fields()
    {
        var target = new Child { number = 1 };
        var source = new Child { number = 2, list = [new()] };
        znDeepCopy.Copy(source, target);
        Assert.Equal(2, target.number);
        Assert.Same(source.list, target.list);
        Assert.Same(source.Hidden, target.Hidden);
    }
}
