/*
 * Checks how the container builds objects: cycles closed through properties, child containers that
 * add to a parent, and the error for a missing binding. Hen, Egg and Nest form a ring, with Nest
 * taking its Egg in the constructor and the other two links being injected properties. Customer
 * gathers the other ways to get a value: argument, parent, id and optional.
 */
namespace Games.Quillmoor.Engine.Tests.Core;

public class InjectionTests
{
    /// <summary>
    /// Each row enters the ring at another member, since the order of construction depends on where
    /// resolving begins.
    /// </summary>
    [Theory]
    [InlineData(typeof(Hen))]
    [InlineData(typeof(Egg))]
    [InlineData(typeof(Nest))]
    public void ACycleIsFilledBeforeAnyOfItIsInitialised(Type first)
    {
        using var container = Container.Build(bindings =>
        {
            bindings.Single<Hen>();
            bindings.Single<Egg>();
            bindings.Single<Nest>();
        });

        container.Resolve(first);

        var hen = container.Resolve<Hen>();
        Assert.True(hen.SawWholeCycle);
        // Both are found by an interface they were not explicitly bound to, in the order of their
        // bindings.
        Assert.Equal([hen, container.Resolve<Egg>()], container.ResolveAll<IBird>());
    }

    [Fact]
    public void AChildAddsIdsArgumentsAndOpenGenericsToItsParent()
    {
        using var parent = Container.Build(bindings => bindings.Instance("shared"));
        using var child = Container.Build(
            bindings =>
            {
                // This string has an id, so it must not hide the parent's plain "shared" from
                // Box<string>.
                bindings.Instance("keyed").WithId(Axis.Vertical);
                bindings.Transient(typeof(Box<>));
                bindings.Single<Customer>().WithArguments(7);
            },
            parent
        );

        var customer = child.Resolve<Customer>();

        Assert.Equal(
            (7, "shared", "keyed", null),
            (customer.Number, customer.Box.Content, customer.Keyed, customer.Absent)
        );
        // Box<> is transient, so resolving again makes another box.
        Assert.NotSame(customer.Box, child.Resolve<Box<string>>());
        Assert.Null(parent.TryResolve<Customer>());
    }

    [Fact]
    public void AMissingBindingNamesTheMemberThatNeedsIt()
    {
        using var container = Container.Build(bindings => bindings.Single<Hen>());

        Assert.Contains("Hen.Nest", Assert.Throws<InjectionException>(() => container.Resolve<Hen>()).Message);
    }

    interface IBird;

    sealed class Hen : IBird
    {
        [Inject]
        public Nest Nest { get; set; } = null!;
        public bool SawWholeCycle { get; private set; }

        /// <summary>
        /// Runs after the properties are filled. The check walks the ring from Nest to Egg and back
        /// to this hen, so a link still missing would throw or give false.
        /// </summary>
        [Inject]
        void Initialise() => SawWholeCycle = Nest.Egg.Hen == this;
    }

    sealed class Egg : IBird
    {
        [Inject]
        public Hen Hen { get; set; } = null!;
    }

    sealed class Nest(Egg egg)
    {
        public Egg Egg => egg;
    }

    sealed class Box<T>(T content)
    {
        public T Content => content;
    }

    sealed class Customer(int number, Box<string> box)
    {
        public int Number => number;
        public Box<string> Box => box;

        [Inject(Id = Axis.Vertical)]
        public string? Keyed { get; set; }

        [Inject(Optional = true)]
        public Hen? Absent { get; set; }
    }
}
